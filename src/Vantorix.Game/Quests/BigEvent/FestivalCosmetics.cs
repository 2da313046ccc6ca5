namespace Vantorix.Game;

/// <summary>
/// Wings and costumes that are sold only in the event exchange. Each event has one of each, drawn when the player first
/// sees the offers.
/// </summary>
public static class FestivalCosmetics
{
    static readonly RewardType[] AllWings =
    [
        RewardType.SUPER_WING_9,
        RewardType.SUPER_WING_10,
        RewardType.SUPER_WING_11,
        RewardType.SUPER_WING_14,
        RewardType.SUPER_WING_15,
        RewardType.SUPER_WING_16,
        RewardType.SUPER_WING_17,
    ];

    static readonly RewardType[] AllCostumes =
    [
        .. Enum.GetValues<RewardType>()
            .Where(static id => id.ToString().StartsWith("SHIP_COSTUME_", StringComparison.Ordinal)),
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
        RewardType id = Enum.Parse<RewardType>("SUPER_WING_" + wing);
        return Localize("comes_from", Localize(WingSourceTextKey(id)));
    }

    static string WingSourceTextKey(RewardType wings)
    {
        if (AllWings.Contains(wings))
            return "event_title";
        return MatrixItem.Find(wings) != null ? "matrix_title" : "event_stones";
    }
}
