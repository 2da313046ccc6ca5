namespace Vantorix.Game;

/// <summary>
/// Balancing values of the ships. Most tables are by the power level of the weapon, 0 to 15. Their last entry is for
/// super mode.
/// </summary>
public partial class PlayerController
{
    // Damage factors of certain weapons, or of all weapons of a ship against certain targets.
    public const float Ship2DamageFactor = 0.8f;
    public const float Ship3DamageFactor = 1.1f;
    public const float Ship5EnemyDamageFactor = 0.748125f;
    public const float Ship6MainDamageFactor = 1.1f;
    public const float Ship6FragmentDamageFactor = 1.5f;
    public const float Ship9MainDamageFactor = 0.8f;
    public const float Ship9MainBossDamageFactor = 1.5f;
    public const float Ship9DamageFactorPerPierce = 0.6f;
    public const float Ship7EnemyDamageFactor = 1.0611f;
    public const float Ship7BossDamageFactor = 1.18f;
    public const float Ship9BossDamageFactor = 1.1358f;
    public const float Ship10BossDamageFactor = 0.9f;

    // Damage factors of a ship with evolve level 3: always, and while it is evolved.
    public const float Evolve3PassiveDamageFactor = 1.07f;
    public const float Evolve3ActiveDamageFactor = 1.2f;

    /// <summary>By how much two weapon upgrades increase the damage of the guard of ship 10.</summary>
    public const float DamagePercentPerTwoUpgrades = 9;

    // Damage factors by power level. They apply to all weapons of a ship.
    public static readonly float[] Ship1PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 1, 1, 1],
        super: 1
    );
    public static readonly float[] Ship2PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 1, 0.98f, 1],
        super: 1.45f
    );
    public static readonly float[] Ship3PowerFactors = FactorsByPower(
        levels0To2: [0.95f, 0.875f, 0.82f],
        levels11To15: [0.82f, 0.82f, 0.82f, 0.5412f, 0.5166f],
        super: 1.1357f
    );
    public static readonly float[] Ship4PowerFactors = FactorsByPower(
        levels0To2: [0.95f, 1.1f, 0.98f],
        levels11To15: [1.15f, 1.15f, 1.15f, 1.235f, 1.235f],
        super: 2.3472f
    );
    public static readonly float[] Ship5BossPowerFactors = FactorsByPower(
        levels0To2: [0.7875f, 0.63f, 0.5775f],
        levels11To15: [0.5775f, 0.5775f, 0.5775f, 0.56595f, 0.5544f],
        super: 0.40425f
    );
    public static readonly float[] Ship6PowerFactors = FactorsByPower(
        levels0To2: [1, 0.9f, 0.9f],
        levels11To15: [0.9f, 0.9f, 0.8644f, 0.752028f, 0.752028f],
        super: 0.752028f
    );
    public static readonly float[] Ship7PowerFactors = FactorsByPower(
        levels0To2: [1, 1.05f, 1.05f],
        levels11To15: [1.05f, 1.05f, 0.9429f, 0.914613f, 0.867468f],
        super: 1.19748f
    );
    public static readonly float[] Ship8PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 0.9548f, 0.926156f, 0.697004f],
        super: 0.935704f
    );
    public static readonly float[] Ship9PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1.0834f, 1, 0.9093f, 0.918393f, 0.918393f],
        super: 1.22574f
    );
    public static readonly float[] Ship10PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 1, 0.98f, 0.88f],
        super: 0.95f
    );
    public static readonly float[] Ship11PowerFactors = Ship7PowerFactors;
    public static readonly float[] Ship13PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 0.9548f, 0.926156f, 0.8f],
        super: 0.935704f
    );

    /// <summary>
    /// Like the factors of ship 8, but higher at level 15, where the shots of ship 8 grow larger and hit more often.
    /// </summary>
    public static readonly float[] Ship12PowerFactors = FactorsByPower(
        levels0To2: [1, 1, 1],
        levels11To15: [1, 1, 0.9548f, 0.926156f, 0.88f],
        super: 0.935704f
    );
    public static readonly float[] Ship14PowerFactors = Ship12PowerFactors;

    public static readonly float[] BaseDamageFactors = ByShipNumber(
        ships1To10: [0.9365f, 1.0022f, 1.0341f, 0.5242f, 0.8414f, 0.5464f, 0.5374f, 0.6f, 0.637f, 0.6764f],
        mergedShips: 1
    );

    /// <summary>The share by which each weapon upgrade increases a ship's damage.</summary>
    public static readonly float[] DamageBonusPerUpgrade = ByShipNumber(
        ships1To10: [0.0506f, 0.0506f, 0.0508f, 0.0508f, 0.0606f, 0.0515f, 0.0507f, 0.05f, 0.05f, 0.0414f],
        mergedShips: 0.0507f
    );

    /// <summary>The full damage bonus of each skin, by ship index and skin.</summary>
    public static readonly float[,] SkinDamageBonuses = FillSkinBonuses([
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

    /// <summary>Damage bonus of ship 10 with skin 5, by the number of power levels collected beyond its cap.</summary>
    public static readonly float[] ExtraPowerDamageBonuses = JoinRows(
        [0, 0.150035f, 0.195142f, 0.237137f, 0.276022f, 0.311797f, 0.34446f, 0.374013f, 0.400454f],
        [0.423785f, 0.444006f, 0.461115f, 0.475114f, 0.486001f, 0.493778f, 0.498445f, 0.5f]
    );

    /// <summary>Chance that ship 10 with skin 5 blocks an opponent's attack, by power level.</summary>
    public static readonly float[] Ship10AttackBlockChances = JoinRows(
        [0.1f, 0.125776f, 0.149776f, 0.171998f, 0.192443f, 0.21111f, 0.227999f, 0.24311f],
        [0.256444f, 0.268f, 0.277778f, 0.285778f, 0.292f, 0.296444f, 0.299111f, 0.3f]
    );

    /// <summary>
    /// Share of the laser's damage that each enemy beside its target takes, if there are 1, 2 or 3 of these.
    /// </summary>
    public static readonly float[] Ship5SplashDamageShares = [0.7f, 0.6f, 0.5f];
    public static float Ship8EvolveLaserFactor = 2.6f;
    public static float Ship7DuplicateChance = 0.5f;
    public static float Ship7DuplicateDamageFactor = 0.5f;

    // An enemy whose weak spot was hit takes more damage for a moment.
    public static float WeakSpotSeconds = 1;
    public static float WeakSpotDamageFactor = 2;

    // Damage factors of the evolved ships. Arrays are indexed by evolve level.
    public float Ship1EvolveDamageFactor = 1.3f;
    public float[] Ship2EvolveDamageFactors = [1, 0.9265f, 1.003f, 1.003f];
    public float Ship3EvolveDamageFactor = 1.064f;
    public float[] Ship5EvolveDamageFactors = [1, 1.15f, 1.3f, 1.3f];
    public float[] Ship6EvolveDamageFactors = [1, 1.15f, 1.3f, 1.3f];
    public float Ship7EvolveDamageFactor = 1.62f;
    public float Ship8EvolveDamageFactor = 1.35f;
    public float[] Ship9EvolveDamageFactors = [1, 1.2f, 1.3f, 1.3f];
    public float Ship10EvolveDamageFactor = 1.3125f;
    public float Ship12EvolveDamageFactor = 1.2f;
    public float Ship13EvolveDamageFactor = 1.2f;
    public float Ship10DamageFactor = 0.75f;
    public float Ship4EvolveArrowDamage = 50;

    // Damage of single shots by power level, before all factors.
    public float[] Ship5LaserDamage = DamageByPower(
        levels0To7: [2.178f, 4.356f, 6.534f, 8.712f, 10.89f, 13.068f, 15.246f, 17.424f],
        levels8To15: [19.602f, 21.78f, 23.958f, 26.136f, 28.314f, 30.492f, 32.75f, 35],
        super: 45.375f
    );
    public float[] Ship5SideDamage = DamageByPower(
        levels0To7: [0, 0, 4.5f, 5, 5.4f, 5.8f, 6.3f, 6.7f],
        levels8To15: [7.2f, 7.6f, 8.1f, 8.5f, 8.9f, 9.3f, 9.7f, 10.1f],
        super: 15
    );
    public float[] Ship9MainDamage = DamageByPower(
        levels0To7: [2.05f, 4.39f, 5.76f, 9.28f, 13.09f, 14.57f, 17.05f, 19.49f],
        levels8To15: [23.08f, 24.12f, 26.34f, 26.8f, 31.76f, 36.72f, 39.72f, 42.72f],
        super: 47.13f
    );
    public float[] Ship14MainDamage = DamageByPower(
        levels0To7: [2.05f, 4.39f, 5.76f, 9.28f, 13.09f, 14.57f, 17.05f, 19.49f],
        levels8To15: [23.08f, 24.12f, 26.34f, 26.8f, 31.76f, 36.72f, 39.72f, 42.72f],
        super: 47.13f
    );
    public float[] Ship9RocketDamage = DamageByPower(
        levels0To7: [3, 3.3f, 3.6f, 3.9f, 4.2f, 4.5f, 4.8f, 5.1f],
        levels8To15: [5.4f, 5.7f, 6, 6.3f, 6.6f, 6.9f, 7, 7.1f],
        super: 7.3f
    );
    public float[] Ship10BulletDamage = DamageByPower(
        levels0To7: [2.5f, 5, 7.5f, 10, 12.5f, 15, 17.5f, 20],
        levels8To15: [22.5f, 25, 27.5f, 30, 32.5f, 35, 37.5f, 40],
        super: 50
    );
    public float[] Ship10LaserDamage = DamageByPower(
        levels0To7: [2.4f, 4.8f, 7.2f, 9.6f, 12, 14.4f, 16.8f, 19.2f],
        levels8To15: [21.6f, 24, 26.4f, 28.8f, 31.2f, 33.6f, 36, 38.4f],
        super: 50
    );
    public float[] Ship3Skin4Damage = DamageByPower(
        levels0To7: [0.384f, 0.575f, 0.69f, 0.767f, 0.821f, 1.15f, 1.15f, 1.15f],
        levels8To15: [1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f],
        super: 1.15f
    );
    public float[] Ship11MainDamage = DamageByPower(
        levels0To7: [8, 10, 12, 10, 12, 14, 14, 16],
        levels8To15: [16, 18, 18, 20, 22, 22, 24, 24],
        super: 28
    );
    public float[] Ship11SmallShotDamage = DamageByPower(
        levels0To7: [2, 2.2f, 2.4f, 2.6f, 2.8f, 3, 3.2f, 3.4f],
        levels8To15: [3.6f, 3.8f, 4, 4.2f, 4.4f, 4.7f, 5.1f, 5.5f],
        super: 8
    );
    public float[] Ship11BurnDamagePerSecond = DamageByPower(
        levels0To7: [6, 6.5f, 7, 7.5f, 8, 8.5f, 9, 9.5f],
        levels8To15: [10, 10.5f, 11, 12, 13, 14.5f, 16, 17.5f],
        super: 20
    );
    public float[] Ship12MainDamage = DamageByPower(
        levels0To7: [5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 8.5f],
        levels8To15: [9, 10, 11, 12, 13, 14, 15, 16.5f],
        super: 20
    );
    public float[] Ship12SideDamage = DamageByPower(
        levels0To7: [1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f],
        levels8To15: [5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 8.5f],
        super: 10.5f
    );
    public float[] Ship13MainDamage = DamageByPower(
        levels0To7: [10, 12, 14, 16, 18, 20, 22, 24],
        levels8To15: [26, 28, 30, 32, 35, 38, 42, 46],
        super: 55
    );
    public float[] Ship13SideDamage = DamageByPower(
        levels0To7: [1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f],
        levels8To15: [5, 5.5f, 6, 7.5f, 8, 9, 10, 12],
        super: 15
    );

    /// <summary>Damage by evolve level, from 1.</summary>
    public float[] Ship12LightningDamage = [3, 7, 12];
    public bool CanShip5LaserBurn = true;

    /// <summary>Share of the laser's damage that comes later, from the fire that it starts.</summary>
    public float Ship5LaserBurnShare = 0.6f;
    public float Ship5LaserBurnSeconds = 1;
    public float Ship6RazorDamageFactor = 5;
    public float Ship9BurnChance = 0.2f;

    /// <summary>Builds a table of factors by power level. Levels 3 to 10 use the value of level 12.</summary>
    static float[] FactorsByPower(float[] levels0To2, float[] levels11To15, float super)
    {
        float level12 = levels11To15[1];
        return [.. levels0To2, .. Enumerable.Repeat(level12, 8), .. levels11To15, super];
    }

    static float[] DamageByPower(float[] levels0To7, float[] levels8To15, float super) =>
        [.. levels0To7, .. levels8To15, super];

    /// <summary>Builds a table whose first entry is unused, because ships count from 1.</summary>
    static float[] ByShipNumber(float[] ships1To10, float mergedShips) =>
        [0, .. ships1To10, .. Enumerable.Repeat(mergedShips, 10)];

    /// <summary>Joins the rows of a table that is too long for one line.</summary>
    static float[] JoinRows(params float[][] rows) => [.. rows.SelectMany(static row => row)];

    /// <summary>Builds a table by ship index and skin. The last row applies to all ships after it.</summary>
    static float[,] FillSkinBonuses(float[][] rows)
    {
        const int ShipCount = 20;
        const int SkinCount = 7;
        float[,] all = new float[ShipCount, SkinCount];
        for (int shipIndex = 0; shipIndex < ShipCount; shipIndex++)
        {
            for (int skin = 0; skin < SkinCount; skin++)
                all[shipIndex, skin] = rows[Math.Min(shipIndex, rows.Length - 1)][skin];
        }
        return all;
    }
}
