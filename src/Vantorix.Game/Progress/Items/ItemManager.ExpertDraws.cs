namespace Vantorix.Game;

// Draws expert items and matrix items, and maps expert items to the ids under which they are granted.
public partial class ItemManager
{
    const int ExpertRank = (int)MatrixRank.EXPERT_ITEM;
    const int FullyUpgraded = 2;
    const int MaxRedraws = 24;

    /// <summary>Do not change the order: boards, save files and rewards refer to these items by position.</summary>
    static readonly Dictionary<ExpertItemId, TypeRewardAll> ExpertRewards = new()
    {
        [ExpertItemId.Amplifier] = TypeRewardAll.EXPERT_AMPLIFIER,
        [ExpertItemId.HeatSeeker] = TypeRewardAll.EXPERT_HEAT_SEEKER,
        [ExpertItemId.DroneRadar] = TypeRewardAll.EXPERT_DRONE_RADAR,
        [ExpertItemId.TrapDefender] = TypeRewardAll.EXPERT_TRAP_DEFENDER,
        [ExpertItemId.ShieldBreaker] = TypeRewardAll.EXPERT_SHIELD_BREAKER,
        [ExpertItemId.Deflector] = TypeRewardAll.EXPERT_DEFLECTOR,
        [ExpertItemId.CriticalSensor] = TypeRewardAll.EXPERT_CRITICAL_SENSOR,
        [ExpertItemId.FocusedBeam] = TypeRewardAll.EXPERT_FOCUSED_BEAM,
        [ExpertItemId.SubzeroEmitter] = TypeRewardAll.EXPERT_SUBZERO_EMITTER,
        [ExpertItemId.Headhunter] = TypeRewardAll.EXPERT_HEAD_HUNTER,
        [ExpertItemId.DeathRay] = TypeRewardAll.EXPERT_DEATH_RAY,
        [ExpertItemId.DefenceMatrix] = TypeRewardAll.EXPERT_POINT_DEFENCE,
        [ExpertItemId.PhoenixRise] = TypeRewardAll.EXPERT_PHOENIX_RISE,
        [ExpertItemId.PowerSaver] = TypeRewardAll.EXPERT_POWER_SAVER,
        [ExpertItemId.Scavenger] = TypeRewardAll.EXPERT_SCAVENGER,
        [ExpertItemId.CarrierUplink] = TypeRewardAll.EXPERT_CARRIER_UPLINK,
        [ExpertItemId.PowerConverter] = TypeRewardAll.EXPERT_POWER_CONVERTER,
        [ExpertItemId.MissileBarrage] = TypeRewardAll.EXPERT_MISSILE_BARRAGE,
        [ExpertItemId.Charger] = TypeRewardAll.EXPERT_CHARGER,
        [ExpertItemId.Chronoshpere] = TypeRewardAll.EXPERT_CHRONO_SPHERE,
        [ExpertItemId.ZorvaneCore] = TypeRewardAll.EXPERT_ZORVANE_CORE,
        [ExpertItemId.Bomberman] = TypeRewardAll.EXPERT_BOMBERMAN,
        [ExpertItemId.PredatorCore] = TypeRewardAll.EXPERT_PREDATOR_CORE,
        [ExpertItemId.ChampionSquad] = TypeRewardAll.EXPERT_CHAMPION_SQUAD,
    };

    /// <summary>All expert items that can be drawn.</summary>
    public static ExpertItemId[] ReadyExpertItems { get; } = [.. ExpertRewards.Keys];

    public static TypeRewardAll GetTypeRewardExpert(ExpertItemId item) => ExpertRewards.GetValueOrDefault(item);

    public static ExpertItemId ExpertItemOf(TypeRewardAll reward) =>
        ExpertRewards.FirstOrDefault(row => row.Value == reward).Key;

    /// <summary>Returns a random expert item, preferably one that can still be upgraded.</summary>
    public static ExpertItemId GetRandomExpertItemId()
    {
        ExpertItemId item = Rng.Pick(ReadyExpertItems);
        for (int redraws = 0; redraws < MaxRedraws && Inventory.GetTypeItemOwned((int)item) > FullyUpgraded; redraws++)
            item = Rng.Pick(ReadyExpertItems);
        int tier = Math.Min(Inventory.GetTypeItemOwned((int)item) + 1, Inventory.requireExpertItem.Length - 1);
        UIRewardAll.instance.needMorePieces = Inventory.requireExpertItem[tier] - GetValueItem(ExpertRank, (int)item);
        return item;
    }

    /// <summary>Numbers of the matrix items in packs and wheels, by rank. All are equally likely.</summary>
    static readonly Dictionary<MatrixRank, int[]> PossibleItemNumbers = new()
    {
        [MatrixRank.RANK_S] = [0, 1, 2, 3, 8],
        [MatrixRank.RANK_A] = [.. Enumerable.Range(0, 10)],
        [MatrixRank.RANK_B] = [.. Enumerable.Range(0, 11)],
    };

    public static int GetRandomItemS() => Rng.Pick(PossibleItemNumbers[MatrixRank.RANK_S]);

    public static int GetRandomItemA() => Rng.Pick(PossibleItemNumbers[MatrixRank.RANK_A]);

    public static int GetRandomItemB() => Rng.Pick(PossibleItemNumbers[MatrixRank.RANK_B]);

    /// <summary>
    /// Returns the items to which the pieces of a draw can belong. A skin that the player owns is replaced by the next
    /// one of its ship.
    /// </summary>
    public static IEnumerable<MatrixItem> PossibleItems(MatrixRank rank) =>
        rank == MatrixRank.EXPERT_ITEM
            ? MatrixItem.Of(rank)
            : PossibleItemNumbers[rank].Select(number => MatrixItem.Of(rank)[number].NextIfOwned);

    /// <summary>Pays rewards during a battle: id 0 is gold, 1 is crystals. The result screen lists them.</summary>
    public static void AddToInventory(IEnumerable<(int Id, int Count)> items)
    {
        foreach ((int id, int count) in items)
        {
            if (id == 1)
                Wallet.UpdateCrystal(
                    count,
                    CollectCrystal.WinHeroMode,
                    "",
                    true,
                    $"{MGUtils.NewId_FromRandomLong()}_{SystemToken}",
                    TransactionSource.WinHeroMode
                );
            else if (id == 0)
                Wallet.UpdateGold(count, CollectGold.HeroMode, PVPType.PvP1vs1);
            UIGameplay.instance?.foundInBattle.AddRange(
                Enumerable.Repeat(id == 1 ? TypeRewardAll.CRYSTAL : TypeRewardAll.GOLD, count)
            );
        }
        MGEncryptedData.Save(false);
    }
}
