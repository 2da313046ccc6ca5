namespace Vantorix.Game;

/// <summary>Calculates the player's combat power from the whole fleet and everything that strengthens it.</summary>
public partial class CombatPowerCalculator
{
    const int UnownedShipPower = 10000;
    const int RoundingStep = 100;
    const int PilotPower = 100000;

    // What upgrades add to a ship, as a share of its own power.
    const float ShareOfPowerLevel = 0.05f;
    const float ShareOfLimitLevel = 0.07f;
    const float ShareOfExpertRank = 0.02f;

    /// <summary>The power of each ship without any upgrades.</summary>
    [ByShip]
    static readonly int[] ShipBasePower =
    [
        10000,
        15000,
        15000,
        20000,
        30000,
        40000,
        50000,
        70000,
        100000,
        130000,
        150000,
        150000,
        150000,
        150000,
    ];

    /// <summary>What a skin adds in percent, by ship: the first skin, the second, and all others.</summary>
    [ByShip(isAcross: true)]
    static readonly float[][] SkinPercents =
    [
        [60, 50, 50, 50, 40, 30, 25, 20, 15, 15, 15, 15, 15, 15],
        [100, 100, 100, 100, 70, 60, 50, 40, 30, 25, 25, 25, 25, 25],
        [200, 100, 100, 100, 70, 60, 50, 40, 30, 25, 25, 25, 25, 25],
    ];

    /// <summary>What the best skin adds to the base power of its ship, by skin.</summary>
    static readonly int[] BestSkinBonus = [0, 10000, 20000, 20000, 30000, 35000, 40000];

    /// <summary>The power of a talent, by level. Damage and power-up have tables of their own.</summary>
    static readonly float[] TalentPower =
    [
        0,
        1700,
        3400,
        5000,
        6700,
        8400,
        10000,
        11700,
        13400,
        15000,
        16700,
        18400,
        20000,
    ];
    static readonly float[] DamageTalentPower =
    [
        0,
        3300,
        6600,
        10000,
        13300,
        16600,
        20000,
        23300,
        26600,
        30000,
        33300,
        36600,
        40000,
    ];
    static readonly float[] StartTalentPower = [0, 40000, 60000, 80000, 100000];

    /// <summary>The power of each wing, from wing 2.</summary>
    static readonly float[] WingPower =
    [
        10000,
        15000,
        20000,
        30000,
        35000,
        40000,
        45000,
        50000,
        55000,
        60000,
        65000,
        70000,
        75000,
        80000,
        85000,
        90000,
    ];

    /// <summary>The power of an expert item, by rarity.</summary>
    static readonly int[] ExpertPower = [3000, 5000, 7000, 10000];

    /// <summary>
    /// The power of each matrix piece of a skin, by ship. The pieces count until the player owns skin 2 or a better
    /// one.
    /// </summary>
    [ByShip]
    static readonly int[] PiecePower = [200, 200, 200, 200, 133, 133, 100, 80, 80, 57, 57, 57, 57, 57];

    /// <summary>What evolving adds, as a share of the base power of the ship, by stage.</summary>
    static readonly float[] EvolveShare = [0, 0.15f, 0.35f, 0.5f];

    /// <summary>Developers can set the combat power under this key.</summary>
    internal const string CheatKey = "CheatCP";

    public int CalculateTotal()
    {
        if (SaveData.HasKey(CheatKey))
            return SaveData.GetInt(CheatKey);
        float[] ships = PowerOfAllShips();
        return Rounded(
            ships[0]
                + ships.Max()
                + ships.Sum() / 10
                + PowerOfTalents()
                + PowerOfAllDrones().Sum()
                + PowerOfBestWing()
                + PowerOfEvolving()
                + PowerOfExpertItems()
                + PowerOfPilots()
        );
    }

    /// <summary>Calculates the combat power with only the first ship.</summary>
    public int CalculateWithFirstShip() =>
        Rounded(
            PowerOfAllShips()[0] + PowerOfTalents() + PowerOfAllDrones().Sum() + PowerOfBestWing() + PowerOfEvolving()
        );

    /// <summary>Calculates the combat power with only one ship, counted from 0.</summary>
    public int CalculateWithShip(int shipIndex) =>
        Rounded(PowerOfAllShips()[shipIndex] + PowerOfTalents() + PowerOfAllDrones().Sum() + PowerOfBestWing());

    static int Rounded(float power) => (int)(power / RoundingStep) * RoundingStep;

    public float[] PowerOfAllShips() =>
        [
            .. Enumerable
                .Range(1, GameNumbers.ShipCount)
                .Select(static ship => Ships.IsOwned(ship) ? PowerOfShip(ship) : UnownedShipPower),
        ];

    static float PowerOfShip(int ship)
    {
        int bestSkin = BestSkin(ship);
        int ownPower = ShipBasePower[ship - 1] + BestSkinBonus[bestSkin];
        if (bestSkin < 2)
            ownPower += PiecePower[ship - 1] * Inventory.CountAllSkinPieces(ship);
        float strongestSkinPower = Enumerable
            .Range(1, GameNumbers.SkinsPerShip)
            .Where(skin => OwnsSkin(ship, skin))
            .Select(skin => PowerOfSkin(ship, skin, ownPower))
            .DefaultIfEmpty()
            .Max();
        float power =
            Ships.PowerLevel(ship) * ownPower * ShareOfPowerLevel
            + Ships.LimitLevel(ship) * ownPower * ShareOfLimitLevel
            + ownPower
            + strongestSkinPower
            + Inventory.GetExpertRank(ship) * ShareOfExpertRank * ownPower;
        if (PlayerHangar.GetTwinPowerOwned(ship) == 1)
            power += (int)(ShipBasePower[ship - 1] * 0.1f);
        return power;
    }

    static bool OwnsSkin(int ship, int skin) => ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{ship}{skin}") != 0;

    /// <summary>Returns the highest skin owned, or 0.</summary>
    static int BestSkin(int ship)
    {
        int skin = GameNumbers.SkinsPerShip;
        while (skin > 0 && !OwnsSkin(ship, skin))
            skin--;
        return skin;
    }

    /// <summary>A new skin adds half of its percentage. The rest comes with its levels.</summary>
    static float PowerOfSkin(int ship, int skin, int shipPower)
    {
        float percent = SkinPercents[Math.Min(skin, SkinPercents.Length) - 1][ship - 1];
        return shipPower * 0.5f * percent / 100
            + PlayerHangar.GetSkinPower(ship, skin) * 0.05f * (percent * shipPower / 100);
    }

    public float[] PowerOfAllDrones() =>
        [
            .. Enumerable
                .Range(1, GameNumbers.DroneCount)
                .Select(static drone => PlayerHangar.GetDroneOwned(drone) == 1 ? PowerOfDrone(drone) : 0),
        ];

    static float PowerOfDrone(int drone)
    {
        int basePower = 2000 * drone;
        float strongestSkinPower = Enumerable
            .Range(1, Drones.SkinCount)
            .Where(skin => PlayerHangar.GetDroneSkinOwned(drone, skin) != 0)
            .Select(skin => basePower * 0.3f + basePower * PlayerHangar.GetDroneSkinPower(drone, skin) * 0.07f)
            .DefaultIfEmpty()
            .Max();
        int level = Math.Min(PlayerHangar.GetDronePower(drone), GameNumbers.MaxDronePower);
        return strongestSkinPower + basePower + basePower * level * 0.1f;
    }

    public float PowerOfTalents() =>
        Enumerable
            .Range(0, GameNumbers.TalentCount)
            .Sum(static talent =>
            {
                float[] table = (TalentId)talent switch
                {
                    TalentId.DAMAGE => DamageTalentPower,
                    TalentId.POWER_UP => StartTalentPower,
                    _ => TalentPower,
                };
                return table[Math.Clamp(TalentLevels.Get((TalentId)talent), 0, table.Length - 1)];
            });

    /// <summary>Only the best wing counts.</summary>
    public float PowerOfBestWing()
    {
        int wing = GameNumbers.WingCount;
        while (wing > 1 && PlayerHangar.GetWingOwned(wing) != 1)
            wing--;
        return wing > 1 ? WingPower[wing - 2] : 0;
    }

    public int PowerOfEvolving() =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .Sum(static ship =>
                (int)(
                    ShipBasePower[ship - 1]
                    * EvolveShare[Math.Clamp(PlayerHangar.GetEvolveStage(ship), 0, EvolveShare.Length - 1)]
                )
            );

    public float PowerOfExpertItems() =>
        Inventory
            .Items.Where(static item => ExpertDraws.ExpertItems.Contains(item.Item.ItemId))
            .Sum(static item => ExpertPower[(int)item.Item.Rarity]);

    /// <summary>Only the highest level among the pilots counts.</summary>
    public float PowerOfPilots()
    {
        if (PilotManager.OwnedCount() == 0)
            return 0;
        return (int)(PilotPower * 0.1f) + (int)(PilotPower * 0.045f * PilotManager.HighestLevel());
    }
}
