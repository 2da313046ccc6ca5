namespace Vantorix.Game;

/// <summary>
/// The damage of the ship's shots. It is fixed when a shot is fired; the target applies its own factors when it is hit.
/// </summary>
public partial class PlayerController
{
    public const int MaxWeaponUpgrades = 30;

    /// <summary>
    /// The damage factors of each ship by power level. Ship 5 has none, because its laser has a table of its own.
    /// </summary>
    [ByShip]
    static readonly float[]?[] PowerFactorsByShip =
    [
        Ship1PowerFactors,
        Ship2PowerFactors,
        Ship3PowerFactors,
        Ship4PowerFactors,
        null,
        Ship6PowerFactors,
        Ship7PowerFactors,
        Ship8PowerFactors,
        Ship9PowerFactors,
        Ship10PowerFactors,
        Ship11PowerFactors,
        Ship12PowerFactors,
        Ship13PowerFactors,
        Ship14PowerFactors,
    ];

    /// <summary>Purchased weapon upgrades of each ship, by ship index.</summary>
    public int[] WeaponUpgradesByShip = new int[GameNumbers.ShipCount];

    // Half of a skin's bonus applies at once, and the other half over ten levels of skin power.
    public float[,] ImmediateSkinBonuses = ScaleTable(SkinDamageBonuses, 0.5f);
    public float[,] SkinBonusesPerPower = ScaleTable(SkinDamageBonuses, 0.05f);

    // Power levels of the current ship's skins, updated at every ship switch.
    public int Skin1Power;
    public int Skin2Power;
    public int Skin3Power;
    public int Skin4Power;
    public int Skin5Power;
    public int Skin6Power;

    /// <summary>Bonus damage in percent: half the player's evolve rank.</summary>
    public float EvolveRankDamagePercent;

    /// <summary>
    /// The ship that was rented when the battle began. It stays available to the end, even if the rental expires
    /// meanwhile.
    /// </summary>
    int rentedShipAtStart;

    /// <summary>The rented ship. During a battle, the one that was rented when it began.</summary>
    public static int RentedShipNumber => HasInstance ? Instance.rentedShipAtStart : RentedShip.CurrentShip;

    void ReadWeaponUpgrades()
    {
        rentedShipAtStart = RentedShip.CurrentShip;
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
            WeaponUpgradesByShip[ship - 1] = Math.Clamp(Ships.BattlePowerLevel(ship), 0, MaxWeaponUpgrades);
    }

    /// <summary>Returns a ship's weapon upgrades by its number, not by its index.</summary>
    public int GetWeaponUpgrades(int ship) => WeaponUpgradesByShip[ship - 1];

    /// <summary>Upgrades do not count in modes that make all players equal.</summary>
    int EffectiveUpgrades(int ship) =>
        CurrentBattle.IsSurvivalMatch || CurrentBattle.IsSuperLeagueMatch ? 0 : GetWeaponUpgrades(ship);

    public float GetSkinDamageFactor(int ship, int skin)
    {
        int skinPower = skin switch
        {
            1 => Skin1Power,
            2 => Skin2Power,
            3 => Skin3Power,
            4 => Skin4Power,
            5 => Skin5Power,
            6 => Skin6Power,
            _ => -1,
        };
        if (skinPower < 0)
            return 1;
        return 1 + ImmediateSkinBonuses[ship - 1, skin] + SkinBonusesPerPower[ship - 1, skin] * skinPower;
    }

    /// <summary>
    /// Returns the damage of a shot: the base damage with the factors of the ship, its upgrades, its power level and
    /// its skin.
    /// </summary>
    /// <param name="baseDamage">Already includes the factor of an evolved ship.</param>
    public float ShotDamage(int ship, float baseDamage, float weaponFactor = 1)
    {
        float powerFactor = PowerFactorsByShip[ship - 1]?[TablePower] ?? 1;
        float upgradeFactor = DamageBonusPerUpgrade[ship] * EffectiveUpgrades(ship) + 1;
        float shipFactor = BaseDamageFactors[ship] * upgradeFactor * powerFactor * weaponFactor;
        return baseDamage * shipFactor * ServerDamageFactor(ship) * GetSkinDamageFactor(ship, BattleSkins.OfShip(ship));
    }

    /// <summary>Returns the factor by which the people who run the server have changed the damage of a ship.</summary>
    public static float ServerDamageFactor(int ship)
    {
        float[] factors = ProfileChangeLog.Settings.DamageFactorsByShip;
        // The list may be shorter than the list of ships.
        return ship <= factors.Length ? factors[ship - 1] : 1;
    }

    static float[,] ScaleTable(float[,] table, float factor)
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
