namespace Vantorix.Game;

/// <summary>
/// The clan pass, which doubles the clan points of its owner for a week. The clan server knows who has one. After a
/// purchase, the pass is stored here until the server has received it, even after a restart.
/// </summary>
public static class ClanPass
{
    public const string Sku = "clanplus";

    const string UnsentPurchasesKey = "ClanPassOwed";

    /// <summary>The ids of bought passes that the server has not received yet.</summary>
    static List<string> UnsentPurchases
    {
        get => [.. SaveData.GetString(UnsentPurchasesKey).Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        set => SaveData.SetString(UnsentPurchasesKey, string.Join(' ', value));
    }

    public static void AddPurchase(string? purchaseId) =>
        UnsentPurchases = [.. UnsentPurchases, purchaseId ?? BindingTokens.Create()];

    /// <summary>Reports all bought passes to the server, one after the other.</summary>
    /// <param name="done">Called at the end, even if the server cannot be reached.</param>
    public static void SendPurchases(Action done)
    {
        if (UnsentPurchases is not [var first, ..])
        {
            done();
            return;
        }
        ClanRequests.Send(
            new StartClanPassRequest { PurchaseId = first },
            _ =>
            {
                UnsentPurchases = UnsentPurchases.FindAll(purchase => purchase != first);
                SaveData.Save();
                SendPurchases(done);
            },
            _ => done()
        );
    }
}
