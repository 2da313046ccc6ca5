namespace Vantorix.Game;

/// <summary>
/// Wings and costumes that are sold only in the event exchange. Each event has one of each, drawn when the player first
/// sees the offers.
/// </summary>
public static class FestivalCosmetics
{
    static readonly TypeRewardAll[] AllWings =
    [
        .. new[] { 9, 10, 11, 14, 15, 16, 17 }.Select(static wing => Enum.Parse<TypeRewardAll>("SUPER_WING_" + wing)),
    ];
    static readonly TypeRewardAll[] AllCostumes =
    [
        .. Enum.GetValues<TypeRewardAll>()
            .Where(static id => id.ToString().StartsWith("SHIP_COSTUME_", StringComparison.Ordinal)),
    ];

    public static Prize Wings() => PickForEvent("FestivalWings", AllWings);

    public static Prize Costume() => PickForEvent("FestivalCostume", AllCostumes);

    static Prize PickForEvent(string kind, TypeRewardAll[] all)
    {
        string key = kind + GAMESTATE.nameEvent;
        if (DecodeData.Get(key) == 0)
            DecodeData.Set(key, (int)Rewards.PickMissing(all));
        return new((TypeRewardAll)DecodeData.Get(key), 1);
    }

    /// <summary>Returns a text that says where these wings can be found.</summary>
    public static string WingSourceText(int wing)
    {
        TypeRewardAll id = Enum.Parse<TypeRewardAll>("SUPER_WING_" + wing);
        return Localize("comes_from", Localize(SourceKeyOf(id)));
    }

    static string SourceKeyOf(TypeRewardAll wings)
    {
        if (AllWings.Contains(wings))
            return "event_title";
        return MatrixItem.Find(wings) != null ? "matrix_title" : "event_stones";
    }
}
