namespace Vantorix.Game;

/// <summary>
/// The damage of the ship's shots. It is fixed when a shot is fired; the target applies its own factors when it is hit.
/// </summary>
public partial class PlayerController
{
    public const int MaxPowerUpgrade = 30;

    /// <summary>
    /// Damage factors by power level for each ship index. Ship 5 uses its laser damage table instead.
    /// </summary>
    [ByShip]
    static readonly float[]?[] LevelFactors =
    [
        bull1_powerDmgMult,
        bull2_powerDmgMult,
        bull3_powerDmgMult,
        bull4_powerDmgMult,
        null,
        bull6_powerDmgMult,
        bull7_powerDmgMult,
        bull8_powerDmgMult,
        bull9_powerDmgMult,
        bull10_powerDmgMult,
        bull11_powerDmgMult,
        bull12_powerDmgMult,
        bull13_powerDmgMult,
        bull14_powerDmgMult,
    ];

    /// <summary>Purchased weapon upgrades of each ship, by ship index.</summary>
    public int[] powerUpgradeLevel = new int[GameNumbers.MAX_SHIP];

    public float[,] _skinDmgMultAdd_half = Scaled(skinDmgMultAdd, 0.5f);
    public float[,] _skinDmgMultAdd_1on10 = Scaled(skinDmgMultAdd, 0.05f);

    // Power levels of the current ship's skins, updated at every ship switch.
    public int skinPowerUpgrade1;
    public int skinPowerUpgrade2;
    public int skinPowerUpgrade3;
    public int skinPowerUpgrade4;
    public int skinPowerUpgrade5;
    public int skinPowerUpgrade6;

    /// <summary>Bonus damage in percent: half the player's evolve rank.</summary>
    public float rankEvolve;

    /// <summary>
    /// The ship that was rented when the battle began. It stays available to the end, even if the rental expires
    /// meanwhile.
    /// </summary>
    int rentedShipAtStart;

    /// <summary>The rented ship. During a battle, the one that was rented when it began.</summary>
    public static int RentedShipNumber => instanceExists ? Instance.rentedShipAtStart : RentedShip.Current;

    void ReadPowerUpgrades()
    {
        rentedShipAtStart = RentedShip.Current;
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
            powerUpgradeLevel[ship - 1] = Math.Clamp(Ships.BattlePower(ship), 0, MaxPowerUpgrade);
    }

    /// <summary>Returns a ship's weapon upgrades by its number, not by its index.</summary>
    public int GetLevelPower(int ship) => powerUpgradeLevel[ship - 1];

    /// <summary>Upgrades do not count in modes that make all players equal.</summary>
    int EffectiveUpgrades(int ship) =>
        ItemManager.isPVPSurvival || ItemManager.isPvpFullSkill ? 0 : GetLevelPower(ship);

    /// <summary>Half of a skin's bonus applies at once, the other half over ten levels of skin power.</summary>
    public float GetSkinDamageMult(int ship, int skin)
    {
        int power = skin switch
        {
            1 => skinPowerUpgrade1,
            2 => skinPowerUpgrade2,
            3 => skinPowerUpgrade3,
            4 => skinPowerUpgrade4,
            5 => skinPowerUpgrade5,
            6 => skinPowerUpgrade6,
            _ => -1,
        };
        return power < 0 ? 1 : 1 + _skinDmgMultAdd_half[ship - 1, skin] + _skinDmgMultAdd_1on10[ship - 1, skin] * power;
    }

    public float GetExtraPowerDmgMult() => pvpLevelBullExtra;

    /// <summary>
    /// Returns the damage of a shot: the base damage (including the evolve factor) times the ship's balance and
    /// upgrades, its power level, a factor of the weapon, the server's tuning of the ship, and the skin.
    /// </summary>
    public float ShotDamage(int ship, float baseDamage, float weaponFactor = 1)
    {
        float level = LevelFactors[ship - 1]?[tableLevel] ?? 1;
        float strength =
            bull_baseDmgMult[ship] * (bull_upgrMultPer[ship] * EffectiveUpgrades(ship) + 1) * level * weaponFactor;
        return baseDamage * strength * RemoteFactor(ship) * GetSkinDamageMult(ship, ItemManager.SkinOf(ship));
    }

    /// <summary>The server's list may be shorter than the list of ships.</summary>
    public static float RemoteFactor(int ship)
    {
        float[] factors = UpdateProfileBehaviour.config.shipDmgMul;
        return ship <= factors.Length ? factors[ship - 1] : 1;
    }

    static float[,] Scaled(float[,] table, float factor)
    {
        float[,] scaled = new float[table.GetLength(0), table.GetLength(1)];
        for (int row = 0; row < table.GetLength(0); row++)
        {
            for (int column = 0; column < table.GetLength(1); column++)
                scaled[row, column] = table[row, column] * factor;
        }
        return scaled;
    }
}
