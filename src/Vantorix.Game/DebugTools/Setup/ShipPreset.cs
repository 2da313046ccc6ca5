namespace Vantorix.Game;

/// <summary>Unlocks a number of ships and sets their strength, for tests.</summary>
sealed record ShipPreset(int Ships, int Limit, int Limit2, int Power2)
{
    const int PowerUp = 10;

    public static readonly ShipPreset Panel = new(Ships: 10, Limit: 4, Limit2: 8, Power2: 40);
    public static readonly ShipPreset Max = new(Ships: 14, Limit: 6, Limit2: 8, Power2: 30);
    public static readonly ShipPreset Evolved = new(Ships: 14, Limit: 6, Limit2: 8, Power2: 40);
    public static readonly ShipPreset Mid = new(Ships: 10, Limit: 4, Limit2: 4, Power2: 20);

    public void Apply()
    {
        for (int ship = 1; ship <= Ships; ship++)
        {
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
            DecodeData.Set(SaveKeys.LIMIT_POWER + ship, Limit);
            DecodeData.Set(SaveKeys.POWER_UP_SHIP + ship, PowerUp);
            DecodeData.Set(SaveKeys.LIMIT_POWER2 + ship, Limit2);
            DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + ship, Power2);
        }
    }
}
