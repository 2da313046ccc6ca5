namespace Vantorix.Game;

/// <summary>
/// Draws expert items and matrix items, and maps expert items to the ids under which they are granted.
/// </summary>
public static class ExpertItemPicker
{
    const int ExpertItemRank = (int)MatrixRank.ExpertItem;

    /// <summary>An item of a higher rarity cannot be upgraded any more, so another one is drawn instead.</summary>
    const int HighestUpgradableRarity = 2;
    const int MaxRepeatedPicks = 24;

    /// <summary>Do not change the order: boards, save files and rewards refer to these items by position.</summary>
    static readonly Dictionary<ExpertItemId, RewardType> RewardsByExpertItem = new()
    {
        [ExpertItemId.Amplifier] = RewardType.ExpertAmplifier,
        [ExpertItemId.HeatSeeker] = RewardType.ExpertHeatSeeker,
        [ExpertItemId.DroneRadar] = RewardType.ExpertDroneRadar,
        [ExpertItemId.TrapDefender] = RewardType.ExpertTrapDefender,
        [ExpertItemId.ShieldBreaker] = RewardType.ExpertShieldBreaker,
        [ExpertItemId.Deflector] = RewardType.ExpertDeflector,
        [ExpertItemId.CriticalSensor] = RewardType.ExpertCriticalSensor,
        [ExpertItemId.FocusedBeam] = RewardType.ExpertFocusedBeam,
        [ExpertItemId.SubzeroEmitter] = RewardType.ExpertSubzeroEmitter,
        [ExpertItemId.Headhunter] = RewardType.ExpertHeadhunter,
        [ExpertItemId.DeathRay] = RewardType.ExpertDeathRay,
        [ExpertItemId.DefenceMatrix] = RewardType.ExpertPointDefence,
        [ExpertItemId.PhoenixRise] = RewardType.ExpertPhoenixRise,
        [ExpertItemId.PowerSaver] = RewardType.ExpertPowerSaver,
        [ExpertItemId.Scavenger] = RewardType.ExpertScavenger,
        [ExpertItemId.CarrierUplink] = RewardType.ExpertCarrierUplink,
        [ExpertItemId.PowerConverter] = RewardType.ExpertPowerConverter,
        [ExpertItemId.MissileBarrage] = RewardType.ExpertMissileBarrage,
        [ExpertItemId.Charger] = RewardType.ExpertCharger,
        [ExpertItemId.Chronoshpere] = RewardType.ExpertChronosphere,
        [ExpertItemId.ZorvaneCore] = RewardType.ExpertZorvaneCore,
        [ExpertItemId.Bomberman] = RewardType.ExpertBomberman,
        [ExpertItemId.PredatorCore] = RewardType.ExpertPredatorCore,
        [ExpertItemId.ChampionSquad] = RewardType.ExpertChampionSquad,
    };

    /// <summary>All expert items that can be drawn.</summary>
    public static ExpertItemId[] ExpertItems { get; } = [.. RewardsByExpertItem.Keys];

    public static RewardType GetReward(ExpertItemId item) => RewardsByExpertItem.GetValueOrDefault(item);

    public static ExpertItemId GetItem(RewardType reward) =>
        RewardsByExpertItem.FirstOrDefault(row => row.Value == reward).Key;

    /// <summary>Returns a random expert item, preferably one that can still be upgraded.</summary>
    public static ExpertItemId PickExpertItem()
    {
        ExpertItemId item = GameRandom.Pick(ExpertItems);
        for (int repeats = 0; repeats < MaxRepeatedPicks && !CanBeUpgraded(item); repeats++)
            item = GameRandom.Pick(ExpertItems);
        int nextRarity = Math.Min(Inventory.GetOwnedRarity(item) + 1, Inventory.ExpertItemPiecesByRarity.Length - 1);
        RewardPopup.Instance.MissingPieces =
            Inventory.ExpertItemPiecesByRarity[nextRarity] - MatrixStock.GetPieces(ExpertItemRank, (int)item);
        return item;
    }

    static bool CanBeUpgraded(ExpertItemId item) => Inventory.GetOwnedRarity(item) <= HighestUpgradableRarity;

    /// <summary>Numbers of the matrix items in packs and wheels, by rank. All are equally likely.</summary>
    static readonly Dictionary<MatrixRank, int[]> PossibleItemNumbers = new()
    {
        [MatrixRank.S] = [0, 1, 2, 3, 8],
        [MatrixRank.A] = [.. Enumerable.Range(0, 10)],
        [MatrixRank.B] = [.. Enumerable.Range(0, 11)],
    };

    public static int PickRankSItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.S]);

    public static int PickRankAItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.A]);

    public static int PickRankBItem() => GameRandom.Pick(PossibleItemNumbers[MatrixRank.B]);

    /// <summary>
    /// Returns the items to which the pieces of a draw can belong. A skin that the player owns is replaced by the next
    /// one of its ship.
    /// </summary>
    public static IEnumerable<MatrixItem> GetPossibleItems(MatrixRank rank) =>
        rank == MatrixRank.ExpertItem
            ? MatrixItem.GetItems(rank)
            : PossibleItemNumbers[rank].Select(number => MatrixItem.GetItems(rank)[number].ThisOrNextSkin);

    /// <summary>Pays gold and crystals that the player wins during a battle. The result screen lists them.</summary>
    public static void PayBattleRewards(int gold, int crystals = 0)
    {
        if (gold > 0)
        {
            Wallet.AddOrSpendGold(gold, GoldSource.HeroMode, MatchKind.PvP1vs1);
            AddToResult(RewardType.Gold, gold);
        }
        if (crystals > 0)
        {
            Wallet.AddOrSpendCrystals(
                crystals,
                CrystalSource.WinHeroMode,
                "",
                true,
                $"{BindingTokens.Create()}_{SessionRunner.SystemToken}",
                TransactionSource.WinHeroMode
            );
            AddToResult(RewardType.Crystal, crystals);
        }
        SaveData.Save();
    }

    static void AddToResult(RewardType reward, int count) =>
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(reward, count));
}
