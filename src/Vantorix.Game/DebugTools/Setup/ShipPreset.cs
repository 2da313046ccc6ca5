namespace Vantorix.Game;

/// <summary>Unlocks a number of ships and sets their strength, for tests.</summary>
sealed record ShipPreset(int Ships, int Limit, int Limit2, int Power2)
{
    const int PowerUp = 10;

    public static readonly ShipPreset Panel = new(10, 4, 8, 40);
    public static readonly ShipPreset Max = new(14, 6, 8, 30);
    public static readonly ShipPreset Evolved = new(14, 6, 8, 40);
    public static readonly ShipPreset Mid = new(10, 4, 4, 20);

    public void Apply()
    {
        for (int ship = 1; ship <= Ships; ship++)
        {
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
            DecodeData.Set(GAMESTATE.LIMIT_POWER + ship, Limit);
            DecodeData.Set(GAMESTATE.POWER_UP_SHIP + ship, PowerUp);
            DecodeData.Set(GAMESTATE.LIMIT_POWER2 + ship, Limit2);
            DecodeData.Set(GAMESTATE.POWER_UP_SHIP2 + ship, Power2);
        }
    }
}
