namespace Vantorix.Game;

/// <summary>
/// Wings and costumes that are sold only in the event exchange. Each event has one of each, drawn when the player first
/// sees the offers.
/// </summary>
public static class FestivalCosmetics
{
    static readonly RewardType[] AllWings =
    [
        RewardType.Wings9,
        RewardType.Wings10,
        RewardType.Wings11,
        RewardType.Wings14,
        RewardType.Wings15,
        RewardType.Wings16,
        RewardType.Wings17,
    ];

    static readonly RewardType[] AllCostumes =
    [
        .. Enum.GetValues<RewardType>().Where(static id => RewardFamily.Of(id).IsCostume),
    ];

    public static Prize WingsPrize() => PickForEvent("FestivalWings", AllWings);

    public static Prize CostumePrize() => PickForEvent("FestivalCostume", AllCostumes);

    static Prize PickForEvent(string kind, RewardType[] all)
    {
        string key = kind + EventRuns.BigEventName;
        if (ProtectedData.Get(key) == 0)
            ProtectedData.Set(key, (int)Rewards.PickMissing(all));
        return new((RewardType)ProtectedData.Get(key), 1);
    }

    /// <summary>Returns a text that says where these wings can be found.</summary>
    public static string WingSourceText(int wing)
    {
        RewardType id = NumberedRewards.Wings(wing);
        return Localize("comes_from", Localize(WingSourceTextKey(id)));
    }

    static string WingSourceTextKey(RewardType wings)
    {
        if (AllWings.Contains(wings))
            return "event_title";
        return MatrixItem.Find(wings) != null ? "matrix_title" : "event_stones";
    }
}
