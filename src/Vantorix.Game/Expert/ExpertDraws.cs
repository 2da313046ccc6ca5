namespace Vantorix.Game;

/// <summary>
/// Draws expert items and matrix items, and maps expert items to the ids under which they are granted.
/// </summary>
public static class ExpertDraws
{
    const int ExpertItemRank = (int)MatrixRank.EXPERT_ITEM;

    /// <summary>An item of a higher rarity cannot be upgraded any more, so another one is drawn instead.</summary>
    const int HighestUpgradableRarity = 2;
    const int MaxRedraws = 24;

    /// <summary>Do not change the order: boards, save files and rewards refer to these items by position.</summary>
    static readonly Dictionary<ExpertItemId, RewardType> RewardsByExpertItem = new()
    {
        [ExpertItemId.Amplifier] = RewardType.EXPERT_AMPLIFIER,
        [ExpertItemId.HeatSeeker] = RewardType.EXPERT_HEAT_SEEKER,
        [ExpertItemId.DroneRadar] = RewardType.EXPERT_DRONE_RADAR,
        [ExpertItemId.TrapDefender] = RewardType.EXPERT_TRAP_DEFENDER,
        [ExpertItemId.ShieldBreaker] = RewardType.EXPERT_SHIELD_BREAKER,
        [ExpertItemId.Deflector] = RewardType.EXPERT_DEFLECTOR,
        [ExpertItemId.CriticalSensor] = RewardType.EXPERT_CRITICAL_SENSOR,
        [ExpertItemId.FocusedBeam] = RewardType.EXPERT_FOCUSED_BEAM,
        [ExpertItemId.SubzeroEmitter] = RewardType.EXPERT_SUBZERO_EMITTER,
        [ExpertItemId.Headhunter] = RewardType.EXPERT_HEAD_HUNTER,
        [ExpertItemId.DeathRay] = RewardType.EXPERT_DEATH_RAY,
        [ExpertItemId.DefenceMatrix] = RewardType.EXPERT_POINT_DEFENCE,
        [ExpertItemId.PhoenixRise] = RewardType.EXPERT_PHOENIX_RISE,
        [ExpertItemId.PowerSaver] = RewardType.EXPERT_POWER_SAVER,
        [ExpertItemId.Scavenger] = RewardType.EXPERT_SCAVENGER,
        [ExpertItemId.CarrierUplink] = RewardType.EXPERT_CARRIER_UPLINK,
        [ExpertItemId.PowerConverter] = RewardType.EXPERT_POWER_CONVERTER,
        [ExpertItemId.MissileBarrage] = RewardType.EXPERT_MISSILE_BARRAGE,
        [ExpertItemId.Charger] = RewardType.EXPERT_CHARGER,
        [ExpertItemId.Chronoshpere] = RewardType.EXPERT_CHRONO_SPHERE,
        [ExpertItemId.ZorvaneCore] = RewardType.EXPERT_ZORVANE_CORE,
        [ExpertItemId.Bomberman] = RewardType.EXPERT_BOMBERMAN,
        [ExpertItemId.PredatorCore] = RewardType.EXPERT_PREDATOR_CORE,
        [ExpertItemId.ChampionSquad] = RewardType.EXPERT_CHAMPION_SQUAD,
    };

    /// <summary>All expert items that can be drawn.</summary>
    public static ExpertItemId[] ExpertItems { get; } = [.. RewardsByExpertItem.Keys];

    public static RewardType RewardOf(ExpertItemId item) => RewardsByExpertItem.GetValueOrDefault(item);

    public static ExpertItemId ItemOf(RewardType reward) =>
        RewardsByExpertItem.FirstOrDefault(row => row.Value == reward).Key;

    /// <summary>Returns a random expert item, preferably one that can still be upgraded.</summary>
    public static ExpertItemId DrawExpertItem()
    {
        ExpertItemId item = GameRandom.Pick(ExpertItems);
        for (int redraws = 0; redraws < MaxRedraws && !CanBeUpgraded(item); redraws++)
            item = GameRandom.Pick(ExpertItems);
        int nextRarity = Math.Min(
            Inventory.GetOwnedRarity((int)item) + 1,
            Inventory.ExpertItemPiecesByRarity.Length - 1
        );
        RewardPopup.Instance.MissingPieces =
            Inventory.ExpertItemPiecesByRarity[nextRarity] - MatrixStock.GetPieces(ExpertItemRank, (int)item);
        return item;
    }

    static bool CanBeUpgraded(ExpertItemId item) => Inventory.GetOwnedRarity((int)item) <= HighestUpgradableRarity;

    /// <summary>Numbers of the matrix items in packs and wheels, by rank. All are equally likely.</summary>
    static readonly Dictionary<MatrixRank, int[]> PossibleItemNumbers = new()
    {
        [MatrixRank.RANK_S] = [0, 1, 2, 3, 8],
        [MatrixRank.RANK_A] = [.. Enumerable.Range(0, 10)],
        [MatrixRank.RANK_B] = [.. Enumerable.Range(0, 11)],
    };

    public static int DrawItemOfRankS() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.RANK_S]);

    public static int DrawItemOfRankA() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.RANK_A]);

    public static int DrawItemOfRankB() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.RANK_B]);

    /// <summary>
    /// Returns the items to which the pieces of a draw can belong. A skin that the player owns is replaced by the next
    /// one of its ship.
    /// </summary>
    public static IEnumerable<MatrixItem> PossibleItems(MatrixRank rank) =>
        rank == MatrixRank.EXPERT_ITEM
            ? MatrixItem.OfRank(rank)
            : PossibleItemNumbers[rank].Select(number => MatrixItem.OfRank(rank)[number].ThisOrNextSkin);

    /// <summary>Pays gold and crystals that the player wins during a battle. The result screen lists them.</summary>
    public static void PayBattleRewards(int gold, int crystals = 0)
    {
        if (gold > 0)
        {
            Wallet.AddOrSpendGold(gold, GoldSource.HeroMode, MatchKind.PvP1vs1);
            AddToResult(RewardType.GOLD, gold);
        }
        if (crystals > 0)
        {
            Wallet.AddOrSpendCrystals(
                crystals,
                CrystalSource.WinHeroMode,
                "",
                true,
                $"{GameUtilities.NewBindingToken()}_{SessionRunner.SystemToken}",
                TransactionSource.WinHeroMode
            );
            AddToResult(RewardType.CRYSTAL, crystals);
        }
        SaveData.Save();
    }

    static void AddToResult(RewardType reward, int count) =>
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(reward, count));
}
