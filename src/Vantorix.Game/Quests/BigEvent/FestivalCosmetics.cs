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

    public static Prize GetWingsPrize() => PickForEvent("FestivalWings", AllWings);

    public static Prize GetCostumePrize() => PickForEvent("FestivalCostume", AllCostumes);

    static Prize PickForEvent(string kind, RewardType[] all)
    {
        string key = kind + EventRuns.BigEventName;
        if (ProtectedData.Get(key) == 0)
            ProtectedData.Set(key, (int)Rewards.PickMissing(all));
        RewardType picked = (RewardType)ProtectedData.Get(key);
        // A newer version on another device may have picked an item that this version does not know.
        return new(all.Contains(picked) ? picked : all[^1], 1);
    }

    /// <summary>Returns a text that says where these wings can be found.</summary>
    public static string GetWingSourceText(int wing)
    {
        RewardType id = NumberedRewards.FindWings(wing);
        return Localize("item_comes_from", Localize(GetWingSourceTextKey(id)));
    }

    static string GetWingSourceTextKey(RewardType wings)
    {
        if (AllWings.Contains(wings))
            return "event_title";
        return MatrixItem.Find(wings) != null ? "matrix_title" : "event_stones";
    }
}
