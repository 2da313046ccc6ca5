/*
 * Reads and changes the three currencies of the mode. Each Add method goes through Change, which
 * stores the new amount, reports it if reporting is enabled and requests a save. The event comes
 * last, so listeners already read the new amount.
 */
namespace Vantorix.Game;

// Currencies of the mode. Amounts are changes, not totals.
public partial class UniverseXManager
{
    public static int XCoin => DecodeData.Get(SaveKeys.X_COIN);
    public static int XSapphire => DecodeData.Get(SaveKeys.X_SAPPHIRE);
    public static int XEnergy => DecodeData.Get(SaveKeys.X_ENERGY);

    /// <summary>
    /// These events are static, so a listener stays attached until it unsubscribes.
    /// </summary>
    public static event Action? OnXCoinChange,
        OnXSapphireChange,
        OnXEnergyChange;

    public static void AddXCoin(int amount, TransactionSource source, string? bindingToken)
    {
        Change(SaveKeys.X_COIN, amount, log => log.OnUnixAddXCoin(source, amount, bindingToken));
        OnXCoinChange?.Invoke();
    }

    public static void AddXSapphire(int amount, TransactionSource source, string? bindingToken)
    {
        Change(SaveKeys.X_SAPPHIRE, amount, log => log.OnUnixAddXSapphire(source, amount, bindingToken));
        OnXSapphireChange?.Invoke();
    }

    public static void AddXEnergy(int amount, TransactionSource source, string? bindingToken)
    {
        Change(SaveKeys.X_ENERGY, amount, log => log.OnUnixAddXEnergy(source, amount, bindingToken));
        OnXEnergyChange?.Invoke();
    }

    static void Change(string key, int amount, Action<UpdateProfileBehaviour> report)
    {
        // Adding -30 to 100 stores 70. A plain + could wrap to a negative amount near the top of
        // the int range.
        DecodeData.Set(key, DecodeData.Get(key).AddSaturated(amount));
        // The instance is read only when reporting is enabled. The amount is stored either way.
        if (UpdateProfileBehaviour.ENABLED)
            report(UpdateProfileBehaviour.instance);
        SyncGameManager.SaveBatchData(true, false, SendSaveReason.UnixResource);
    }
}
