namespace Vantorix.Game;

/// <summary>
/// The week in which clan points count twice. The clan server keeps it: a pass that was bought waits here until the server
/// knows of it, through a cut line and a restart.
/// </summary>
public static class ClanPass
{
    public const string Sku = "clanplus";

    const string Key = "ClanPassOwed";

    static List<string> Owed
    {
        get => [.. MGEncryptedData.GetString(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        set => MGEncryptedData.SetString(Key, string.Join(' ', value));
    }

    public static void Take(string? purchase) => Owed = [.. Owed, purchase ?? MGUtils.NewId_FromRandomLong()];

    /// <summary>Tells the server of every pass that it does not know, one after the other, and then goes on.</summary>
    public static void Tell(Action next)
    {
        if (Owed is not [var first, ..])
        {
            next();
            return;
        }
        GameRequests.AskClan(new RegisterClanSubRequest { purchase = first }, _ =>
        {
            Owed = Owed.FindAll(purchase => purchase != first);
            MGEncryptedData.Save(false);
            Tell(next);
        }, _ => next());
    }
}
