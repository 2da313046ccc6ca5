namespace Vantorix.Game;

/// <summary>
/// Calculates the damage of the ship's shots. It is fixed when a shot is fired; the target applies its own factors when
/// it is hit.
/// </summary>
public sealed class ShotDamage(PlayerController controller)
{
    public const int MaxUpgrades = 30;

    /// <summary>
    /// The damage factors of each ship by power level. Ship 5 has none, because its laser has a table of its own.
    /// </summary>
    [ByShip]
    static readonly float[]?[] PowerFactorsByShip =
    [
        PlayerController.Ship1PowerFactors,
        PlayerController.Ship2PowerFactors,
        PlayerController.Ship3PowerFactors,
        PlayerController.Ship4PowerFactors,
        null,
        PlayerController.Ship6PowerFactors,
        PlayerController.Ship7PowerFactors,
        PlayerController.Ship8PowerFactors,
        PlayerController.Ship9PowerFactors,
        PlayerController.Ship10PowerFactors,
        PlayerController.Ship11PowerFactors,
        PlayerController.Ship12PowerFactors,
        PlayerController.Ship13PowerFactors,
        PlayerController.Ship14PowerFactors,
    ];

    /// <summary>Purchased weapon upgrades of each ship, by ship index.</summary>
    public int[] UpgradesByShip = new int[GameNumbers.ShipCount];

    /// <summary>Power levels of the current ship's skins, by skin. The ship without a skin, 0, has none.</summary>
    public readonly int[] SkinPowers = new int[7];

    /// <summary>Bonus damage in percent: half the player's evolve rank.</summary>
    public float EvolveRankPercent;

    /// <summary>Factor on all damage that the ship, its drones and its helpers deal.</summary>
    public float TeamFactor = 1;

    internal void ReadUpgrades()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
            UpgradesByShip[ship - 1] = Math.Clamp(Ships.BattlePowerLevel(ship), 0, MaxUpgrades);
    }

    internal void ReadSkinPowers(int shipIndex)
    {
        SkinPowers[1] = BattleEquipment.Skin1Levels[shipIndex];
        SkinPowers[2] = BattleEquipment.Skin2Levels[shipIndex];
        SkinPowers[3] = BattleEquipment.Skin3Levels[shipIndex];
        SkinPowers[4] = BattleEquipment.Skin4Levels[shipIndex];
        SkinPowers[5] = BattleEquipment.Skin5Levels[shipIndex];
        SkinPowers[6] = BattleEquipment.Skin6Levels[shipIndex];
    }

    /// <summary>Returns a ship's weapon upgrades by its number, not by its index.</summary>
    public int UpgradesOf(int ship) => UpgradesByShip[ship - 1];

    /// <summary>Upgrades do not count in modes that make all players equal.</summary>
    internal int EffectiveUpgradesOf(int ship) =>
        CurrentBattle.IsSurvivalMatch || CurrentBattle.IsSuperLeagueMatch ? 0 : UpgradesOf(ship);

    /// <summary>
    /// Returns the factor of a skin. Half of its bonus applies at once, and the other half over ten levels of skin power.
    /// </summary>
    public float SkinFactor(int ship, int skin)
    {
        if (skin <= 0 || skin >= SkinPowers.Length)
            return 1;
        float bonus = PlayerController.SkinDamageBonuses[ship - 1, skin];
        return 1 + bonus * 0.5f + bonus * 0.05f * SkinPowers[skin];
    }

    /// <summary>
    /// Returns the damage of a shot: the base damage with the factors of the ship, its upgrades, its power level and
    /// its skin.
    /// </summary>
    /// <param name="baseDamage">Already includes the factor of an evolved ship.</param>
    public float OfShot(int ship, float baseDamage, float weaponFactor = 1)
    {
        float powerFactor = PowerFactorsByShip[ship - 1]?[controller.Power.TableLevel] ?? 1;
        float upgradeFactor = PlayerController.DamageBonusPerUpgrade[ship] * EffectiveUpgradesOf(ship) + 1;
        float shipFactor = PlayerController.BaseDamageFactors[ship] * upgradeFactor * powerFactor * weaponFactor;
        return baseDamage * shipFactor * ServerFactor(ship) * SkinFactor(ship, BattleSkins.OfShip(ship));
    }

    /// <summary>Returns the factor by which the people who run the server have changed the damage of a ship.</summary>
    public static float ServerFactor(int ship)
    {
        float[] factors = ProfileChangeLog.Settings.DamageFactorsByShip;
        // The list may be shorter than the list of ships.
        return ship <= factors.Length ? factors[ship - 1] : 1;
    }
}
