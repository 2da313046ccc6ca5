namespace Vantorix.Game;

/// <summary>
/// The clan pass, which doubles clan points for a week. The clan server manages it. A bought pass is stored here until
/// the server has received it, even after a restart.
/// </summary>
public static class ClanPass
{
    public const string Sku = "clanplus";

    const string UnsentPurchasesKey = "ClanPassOwed";

    static List<string> UnsentPurchases
    {
        get => [.. SaveData.GetString(UnsentPurchasesKey).Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        set => SaveData.SetString(UnsentPurchasesKey, string.Join(' ', value));
    }

    public static void AddPurchase(string? purchase) =>
        UnsentPurchases = [.. UnsentPurchases, purchase ?? GameUtilities.NewActionToken()];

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
            new StartClanPassRequest { PurchaseId = first },
            _ =>
            {
                UnsentPurchases = UnsentPurchases.FindAll(purchase => purchase != first);
                SaveData.Save(false);
                SendPurchases(next);
            },
            _ => next()
        );
    }
}
