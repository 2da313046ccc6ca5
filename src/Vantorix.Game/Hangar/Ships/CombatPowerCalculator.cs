namespace Vantorix.Game;

/// <summary>
/// Calculates the player's combat power, a single number for the strength of the whole fleet. It adds up ships, drones,
/// talents, wings, evolving, expert items and pilots.
/// </summary>
public partial class CombatPowerCalculator
{
    const int UnownedShipPower = 10_000;
    const int RoundingStep = 100;

    // What upgrades add to a ship, as a share of its own power.
    const float PowerLevelShare = 0.05f;
    const float LimitLevelShare = 0.07f;
    const float ExpertRankShare = 0.02f;

    // A new skin adds half of its percentage. The rest comes with its levels.
    const float NewSkinShare = 0.5f;
    const float SkinLevelShare = 0.05f;

    /// <summary>What the twin power adds, as a share of the base power of the ship.</summary>
    const float TwinPowerShare = 0.1f;

    // Drone 2 has twice the power of drone 1, and so on. Upgrades and skins add a share of it.
    const int FirstDronePower = 2000;
    const float DroneLevelShare = 0.1f;
    const float NewDroneSkinShare = 0.3f;
    const float DroneSkinLevelShare = 0.07f;

    const int BasePilotPower = 10_000;
    const int PowerPerPilotLevel = 4500;

    /// <summary>The base power of each ship, which is its power without any upgrades.</summary>
    [ByShip]
    static readonly ShipTable<int> BaseShipPower =
    [
        10_000,
        15_000,
        15_000,
        20_000,
        30_000,
        40_000,
        50_000,
        70_000,
        100_000,
        130_000,
        150_000,
        150_000,
        150_000,
        150_000,
    ];

    /// <summary>What a skin adds in percent, by ship: the first skin, the second, and all others.</summary>
    [ByShip(isAcross: true)]
    static readonly ShipTable<float>[] SkinPercents =
    [
        [60, 50, 50, 50, 40, 30, 25, 20, 15, 15, 15, 15, 15, 15],
        [100, 100, 100, 100, 70, 60, 50, 40, 30, 25, 25, 25, 25, 25],
        [200, 100, 100, 100, 70, 60, 50, 40, 30, 25, 25, 25, 25, 25],
    ];

    // The power of a talent, by level. Two talents have tables of their own.
    static readonly int[] TalentPower =
    [
        0,
        1700,
        3400,
        5000,
        6700,
        8400,
        10_000,
        11_700,
        13_400,
        15_000,
        16_700,
        18_400,
        20_000,
    ];
    static readonly int[] DamageTalentPower =
    [
        0,
        3300,
        6600,
        10_000,
        13_300,
        16_600,
        20_000,
        23_300,
        26_600,
        30_000,
        33_300,
        36_600,
        40_000,
    ];
    static readonly int[] PowerUpTalentPower = [0, 40_000, 60_000, 80_000, 100_000];

    /// <summary>The power of each pair of wings, from the second pair.</summary>
    static readonly int[] WingPower =
    [
        10_000,
        15_000,
        20_000,
        30_000,
        35_000,
        40_000,
        45_000,
        50_000,
        55_000,
        60_000,
        65_000,
        70_000,
        75_000,
        80_000,
        85_000,
        90_000,
    ];

    /// <summary>The power of an expert item, by rarity.</summary>
    static readonly int[] ExpertPower = [3000, 5000, 7000, 10_000];

    /// <summary>
    /// The power of each matrix piece of a skin, by ship. The pieces count until the player owns skin 2 or a better
    /// one.
    /// </summary>
    [ByShip]
    static readonly ShipTable<int> PiecePower = [200, 200, 200, 200, 133, 133, 100, 80, 80, 57, 57, 57, 57, 57];

    /// <summary>What evolving adds, as a share of the base power of the ship, by stage.</summary>
    static readonly float[] EvolveShare = [0, 0.15f, 0.35f, 0.5f];

    /// <summary>Developers can set the combat power under this key.</summary>
    internal const string CheatKey = "CheatCP";

    /// <summary>Returns the combat power as it was last saved. It is known before this run has calculated it.</summary>
    public static int GetSavedPower() => PlayerValues.GetPlain(SaveKeys.CombatPower);

    /// <summary>Calculates the combat power again and saves it, on request also on the server.</summary>
    public static void Recalculate(bool saveToCloud)
    {
        PlayerSession.CombatPower = new CombatPowerCalculator().CalculateTotal();
        if (GetSavedPower() != PlayerSession.CombatPower)
            PlayerValues.SetPlain(SaveKeys.CombatPower, PlayerSession.CombatPower);
        if (saveToCloud)
            ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.UpdateCp);
    }

    /// <summary>
    /// Calculates the combat power. The first ship and the best one count fully, and all ships together with a tenth.
    /// </summary>
    public int CalculateTotal()
    {
        if (SaveData.HasKey(CheatKey))
            return SaveData.GetInt(CheatKey);
        float[] shipPowers = CalculateShipPowers();
        return RoundDown(
            shipPowers[0]
                + shipPowers.Max()
                + shipPowers.Sum() / 10
                + CalculateTalentPower()
                + CalculateDronePowers().Sum()
                + CalculateWingPower()
                + CalculateEvolvePower()
                + CalculateExpertPower()
                + CalculatePilotPower()
        );
    }

    /// <summary>
    /// Calculates the combat power with only the first ship, without expert items and pilots. It is part of the summary
    /// of the account that the server receives.
    /// </summary>
    public int CalculateWithFirstShip() =>
        RoundDown(
            CalculateShipPowers()[0]
                + CalculateTalentPower()
                + CalculateDronePowers().Sum()
                + CalculateWingPower()
                + CalculateEvolvePower()
        );

    static int RoundDown(float power) => (int)(power / RoundingStep) * RoundingStep;

    public float[] CalculateShipPowers() =>
        [
            .. Enumerable
                .Range(1, GameNumbers.ShipCount)
                .Select(static ship => Ships.IsOwned(ship) ? CalculateShipPower(ship) : UnownedShipPower),
        ];

    static float CalculateShipPower(int ship)
    {
        int bestSkin = GetBestSkin(ship);
        int ownPower = BaseShipPower[ship] + (SkinKind.Find(bestSkin)?.CombatPower ?? 0);
        if (bestSkin < 2)
            ownPower += PiecePower[ship] * Inventory.CountAllSkinPieces(ship);
        float strongestSkinPower = Enumerable
            .Range(1, GameNumbers.SkinsPerShip)
            .Where(skin => OwnsSkin(ship, skin))
            .Select(skin => CalculateSkinPower(ship, skin, ownPower))
            .DefaultIfEmpty()
            .Max();
        float power =
            Ships.GetPowerLevel(ship) * ownPower * PowerLevelShare
            + Ships.GetLimitLevel(ship) * ownPower * LimitLevelShare
            + ownPower
            + strongestSkinPower
            + Inventory.GetExpertRank(ship) * ExpertRankShare * ownPower;
        if (PlayerHangar.HasTwinPower(ship))
            power += (int)(BaseShipPower[ship] * TwinPowerShare);
        return power;
    }

    static bool OwnsSkin(int ship, int skin) => ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{ship}{skin}") != 0;

    /// <summary>Returns the highest skin owned, or 0.</summary>
    static int GetBestSkin(int ship)
    {
        int skin = GameNumbers.SkinsPerShip;
        while (skin > 0 && !OwnsSkin(ship, skin))
            skin--;
        return skin;
    }

    static float CalculateSkinPower(int ship, int skin, int shipPower)
    {
        float percent = SkinPercents[Math.Min(skin, SkinPercents.Length) - 1][ship];
        return shipPower * NewSkinShare * percent / 100
            + PlayerHangar.GetSkinLevel(ship, skin) * SkinLevelShare * (percent * shipPower / 100);
    }

    public float[] CalculateDronePowers() =>
        [
            .. Enumerable
                .Range(1, GameNumbers.DroneCount)
                .Select(static drone => Drones.IsOwned(drone) ? CalculateDronePower(drone) : 0),
        ];

    static float CalculateDronePower(int drone)
    {
        int basePower = FirstDronePower * drone;
        float strongestSkinPower = Enumerable
            .Range(1, Drones.SkinCount)
            .Where(skin => PlayerHangar.IsDroneSkinOwned(drone, skin))
            .Select(skin =>
                basePower * NewDroneSkinShare
                + basePower * PlayerHangar.GetDroneSkinLevel(drone, skin) * DroneSkinLevelShare
            )
            .DefaultIfEmpty()
            .Max();
        int level = Math.Min(PlayerHangar.GetDroneLevel(drone), GameNumbers.MaxDroneLevel);
        return strongestSkinPower + basePower + basePower * level * DroneLevelShare;
    }

    public float CalculateTalentPower() =>
        Talent.All.Sum(static talent =>
        {
            int[] powerByLevel = talent.Id switch
            {
                TalentId.Damage => DamageTalentPower,
                TalentId.PowerUp => PowerUpTalentPower,
                _ => TalentPower,
            };
            return powerByLevel[Math.Clamp(talent.Level, 0, powerByLevel.Length - 1)];
        });

    /// <summary>Only the best pair of wings counts.</summary>
    public float CalculateWingPower()
    {
        int wing = GameNumbers.WingCount;
        while (wing > 1 && !PlayerHangar.IsWingOwned(wing))
            wing--;
        return wing > 1 ? WingPower[wing - 2] : 0;
    }

    public int CalculateEvolvePower() =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Sum(static ship =>
            {
                int stage = Math.Clamp(PlayerHangar.GetEvolveStage(ship), 0, EvolveShare.Length - 1);
                return (int)(BaseShipPower[ship] * EvolveShare[stage]);
            });

    public float CalculateExpertPower() =>
        Inventory
            .Items.Where(static item => ExpertItemRewards.All.Contains(item.Item.ItemId))
            .Sum(static item => ExpertPower[(int)item.Item.Rarity]);

    /// <summary>Only the highest level among the pilots counts.</summary>
    public float CalculatePilotPower() =>
        PilotManager.CountOwned() == 0 ? 0 : BasePilotPower + PowerPerPilotLevel * PilotManager.GetHighestLevel();
}
