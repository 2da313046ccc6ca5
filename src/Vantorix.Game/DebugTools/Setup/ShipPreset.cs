namespace Vantorix.Game;

/// <summary>Unlocks a number of ships and sets their strength, for tests.</summary>
/// <param name="OldLimit">Limit level as older versions of the game have stored it.</param>
/// <param name="Limit">Limit level.</param>
/// <param name="Power">Power level.</param>
sealed record ShipPreset(int ShipCount, int OldLimit, int Limit, int Power)
{
    /// <summary>Power level as older versions of the game have stored it.</summary>
    const int OldPower = 10;

    public static readonly ShipPreset ForPanel = new(ShipCount: 10, OldLimit: 4, Limit: 8, Power: 40);
    public static readonly ShipPreset Max = new(ShipCount: 14, OldLimit: 6, Limit: 8, Power: 30);
    public static readonly ShipPreset Evolved = new(ShipCount: 14, OldLimit: 6, Limit: 8, Power: 40);
    public static readonly ShipPreset Average = new(ShipCount: 10, OldLimit: 4, Limit: 4, Power: 20);

    public void Apply()
    {
        for (int ship = 1; ship <= ShipCount; ship++)
        {
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
            ProtectedData.Set(SaveKeys.OldShipLimitLevel + ship, OldLimit);
            ProtectedData.Set(SaveKeys.OldShipPowerLevel + ship, OldPower);
            ProtectedData.Set(SaveKeys.ShipLimitLevel + ship, Limit);
            ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, Power);
        }
    }
}
