namespace Vantorix.Game;

/// <summary>
/// The clan pass, which doubles clan points for a week. The clan server manages it. A bought pass is stored here until
/// the server has received it, even after a restart.
/// </summary>
public static class ClanPass
{
    public const string Sku = "clanplus";

    const string Key = "ClanPassOwed";

    static List<string> UnsentPurchases
    {
        get => [.. MGEncryptedData.GetString(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        set => MGEncryptedData.SetString(Key, string.Join(' ', value));
    }

    public static void AddPurchase(string? purchase) =>
        UnsentPurchases = [.. UnsentPurchases, purchase ?? MGUtils.NewId_FromRandomLong()];

    /// <summary>
    /// Reports all bought passes to the server, one after the other, then calls <paramref name="next"/>.
    /// </summary>
    public static void SendPurchases(Action next)
    {
        if (UnsentPurchases is not [var first, ..])
        {
            next();
            return;
        }
        GameRequests.SendClanRequest(
            new RegisterClanSubRequest { purchase = first },
            _ =>
            {
                UnsentPurchases = UnsentPurchases.FindAll(purchase => purchase != first);
                MGEncryptedData.Save(false);
                SendPurchases(next);
            },
            _ => next()
        );
    }
}
