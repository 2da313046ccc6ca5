/*
 * Reads the balances straight from ProtectedData on every access, so no copy here can go stale.
 * Each Add method hands its save key and a logging callback to ChangeCurrency, which stores the
 * sum, reports the change and requests a save. The matching event is raised only afterwards, so a
 * listener that reads the property sees the new balance.
 */
namespace Vantorix.Game;

/// <summary>Coins, sapphires and energy of the roguelite mode.</summary>
public static class UniverseXWallet
{
    public const int MaxEnergy = 5;

    public static int Coins => ProtectedData.Get(SaveKeys.UniverseCoins);

    public static int Sapphires => ProtectedData.Get(SaveKeys.UniverseSapphires);

    public static int Energy => ProtectedData.Get(SaveKeys.UniverseEnergy);

    public static event Action? OnCoinsChanged,
        OnSapphiresChanged,
        OnEnergyChanged;

    public static void AddCoins(int amount, TransactionSource source, string? bindingToken)
    {
        ChangeCurrency(SaveKeys.UniverseCoins, amount, log => log.LogUniverseCoins(source, amount, bindingToken));
        OnCoinsChanged?.Invoke();
    }

    public static void AddSapphires(int amount, TransactionSource source, string? bindingToken)
    {
        ChangeCurrency(
            SaveKeys.UniverseSapphires,
            amount,
            log => log.LogUniverseSapphires(source, amount, bindingToken)
        );
        OnSapphiresChanged?.Invoke();
    }

    public static void AddEnergy(int amount, TransactionSource source, string? bindingToken)
    {
        ChangeCurrency(SaveKeys.UniverseEnergy, amount, log => log.LogUniverseEnergy(source, amount, bindingToken));
        OnEnergyChanged?.Invoke();
    }

    /// <summary>
    /// The callback runs only while ProfileChangeLog is enabled. It reports the amount passed in,
    /// not the resulting balance.
    /// </summary>
    static void ChangeCurrency(string key, int amount, Action<ProfileChangeLog> report)
    {
        ProtectedData.Set(key, ProtectedData.Get(key).AddSaturated(amount));
        if (ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance);
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.UnixResource);
    }
}
