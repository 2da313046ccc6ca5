namespace Vantorix.Game;

/// <summary>Unlocks a number of ships and sets their strength, for tests.</summary>
/// <param name="Limit">Limit level as older versions of the game have stored it.</param>
/// <param name="Limit2">Limit level.</param>
/// <param name="Power2">Power level.</param>
sealed record ShipPreset(int ShipCount, int Limit, int Limit2, int Power2)
{
    /// <summary>Power level as older versions of the game have stored it.</summary>
    const int PowerUp = 10;

    public static readonly ShipPreset ForPanel = new(ShipCount: 10, Limit: 4, Limit2: 8, Power2: 40);
    public static readonly ShipPreset Max = new(ShipCount: 14, Limit: 6, Limit2: 8, Power2: 30);
    public static readonly ShipPreset Evolved = new(ShipCount: 14, Limit: 6, Limit2: 8, Power2: 40);
    public static readonly ShipPreset Average = new(ShipCount: 10, Limit: 4, Limit2: 4, Power2: 20);

    public void Apply()
    {
        for (int ship = 1; ship <= ShipCount; ship++)
        {
            ProtectedData.Set(ShipUpgradeCard.OwnedKey(ship), 1);
            ProtectedData.Set(SaveKeys.OldShipPowerLimit + ship, Limit);
            ProtectedData.Set(SaveKeys.OldShipPower + ship, PowerUp);
            ProtectedData.Set(SaveKeys.ShipPowerLimit + ship, Limit2);
            ProtectedData.Set(SaveKeys.ShipPower + ship, Power2);
        }
    }
}
