namespace Vantorix.Game;

/// <summary>
/// Calculates the damage of the ship's shots. It is fixed when a shot is fired; the target applies its own factors when
/// it is hit.
/// </summary>
/// <remarks>
/// The damage grows with the upgrades that the player has bought for the ship, the level of its skin, and the power
/// level that the weapon has reached in this battle. In the hangar, the number of upgrades is called power level, too.
/// </remarks>
public sealed class ShotDamage(PlayerController controller)
{
    public const int MaxUpgrades = 30;

    /// <summary>The share by which each weapon upgrade increases a ship's damage.</summary>
    public static readonly ShipTable<float> BonusPerUpgrade = CreateShipTable(
        ships1To10: [0.0506f, 0.0506f, 0.0508f, 0.0508f, 0.0606f, 0.0515f, 0.0507f, 0.05f, 0.05f, 0.0414f],
        mergedShips: 0.0507f
    );

    /// <summary>The full damage bonus of each skin, by ship and skin.</summary>
    [BySkin]
    public static readonly ShipTable<float[]> SkinBonuses = CreateSkinBonuses([
        [0, 0.25f, 0.5f, 1, 0.7f, 0.6f, 1],
        [0, 0.45f, 0.9f, 0.65f, 0.65f, 0.6f, 0.9f],
        [0, 0.4f, 0.8f, 0.6f, 0.6f, 0.5f, 0.8f],
        [0, 0.45f, 0.9f, 0.7f, 0.7f, 0.575f, 0.9f],
        [0, 0.35f, 0.7f, 0.55f, 0.55f, 0.475f, 0.7f],
        [0, 0.3f, 0.6f, 0.45f, 0.45f, 0.375f, 0.6f],
        [0, 0.25f, 0.5f, 0.35f, 0.35f, 0.3f, 0.5f],
        [0, 0.2f, 0.4f, 0.3f, 0.3f, 0.25f, 0.4f],
        [0, 0.15f, 0.3f, 0.2f, 0.2f, 0.175f, 0.3f],
    ]);

    /// <summary>Purchased weapon upgrades of each ship.</summary>
    public readonly ShipTable<int> UpgradesByShip = new(GameNumbers.ShipCount);

    /// <summary>Levels of the current ship's skins, by skin. The ship without a skin, 0, has none.</summary>
    public readonly int[] SkinLevels = new int[ShipSkinController.SkinCount];

    /// <summary>
    /// Bonus damage in percent: half the player's evolve rank. It is not part of <see cref="Calculate"/>, because <see
    /// cref="DamageBonuses"/> adds it to all shots, also to those of drones.
    /// </summary>
    public float EvolveRankPercent;

    /// <summary>
    /// Factor on all damage that the ship, its drones and its helpers deal. <see cref="HitDamage"/> applies it at each
    /// hit.
    /// </summary>
    public float TeamFactor = 1;

    internal void ReadUpgrades()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
            UpgradesByShip[ship] = Math.Clamp(Ships.GetBattlePowerLevel(ship), 0, MaxUpgrades);
    }

    internal void ReadSkinLevels(int ship)
    {
        for (int skin = 1; skin < SkinLevels.Length; skin++)
            SkinLevels[skin] = PlayerHangar.GetSkinLevel(ship, skin);
    }

    public int GetUpgrades(int ship) => UpgradesByShip[ship];

    /// <summary>Upgrades do not count in modes that make all players equal.</summary>
    internal int GetEffectiveUpgrades(int ship) =>
        BattleManager.Instance.Mode.ShipRules.Upgrades == CountedUpgrades.All ? GetUpgrades(ship) : 0;

    /// <summary>Returns the factor of a ship's upgrades, as far as they count in this mode.</summary>
    internal float GetUpgradeFactor(int ship) => 1 + BonusPerUpgrade[ship] * GetEffectiveUpgrades(ship);

    /// <summary>The same as if upgrades counted in every mode.</summary>
    internal float GetFullUpgradeFactor(int ship) => 1 + BonusPerUpgrade[ship] * GetUpgrades(ship);

    /// <summary>
    /// Returns the factor of a skin. Half of its bonus applies at once. The other half is spread over ten levels.
    /// </summary>
    public float GetSkinFactor(int ship, int skin)
    {
        if (skin <= 0 || skin >= SkinLevels.Length)
            return 1;
        float bonus = SkinBonuses[ship][skin];
        return 1 + bonus * 0.5f + bonus * 0.05f * SkinLevels[skin];
    }

    /// <summary>
    /// Returns the damage of a shot: the base damage with the factors of the ship, its upgrades, its power level and
    /// its skin.
    /// </summary>
    /// <param name="baseDamage">Already includes the factor of an evolved ship.</param>
    public float Calculate(ShipWeapon weapon, float baseDamage, float weaponFactor)
    {
        int ship = weapon.ShipNumber;
        float powerFactor = weapon.PowerFactors?[controller.Power.TableLevel] ?? 1;
        float upgradeFactor = GetUpgradeFactor(ship);
        float shipFactor = weapon.DamageFactor * upgradeFactor * powerFactor * weaponFactor;
        return baseDamage * shipFactor * GetServerFactor(ship) * GetSkinFactor(ship, BattleSkins.GetSkin(ship));
    }

    /// <summary>Returns the factor by which the people who run the server have changed the damage of a ship.</summary>
    public static float GetServerFactor(int ship)
    {
        float[] factors = OperatorRules.Current.DamageFactorsByShip;
        // The list may be shorter than the list of ships.
        return ship <= factors.Length ? factors[ship - 1] : 1;
    }

    static ShipTable<float> CreateShipTable(float[] ships1To10, float mergedShips) =>
        [.. ships1To10, .. Enumerable.Repeat(mergedShips, 10)];

    /// <summary>Builds a table by ship and skin. The last row applies to all ships after it.</summary>
    static ShipTable<float[]> CreateSkinBonuses(float[][] rows) =>
        [.. rows, .. Enumerable.Repeat(rows[^1], BattleManager.ShipSlots - rows.Length)];
}
