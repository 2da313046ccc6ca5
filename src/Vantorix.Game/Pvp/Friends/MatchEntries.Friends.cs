namespace Vantorix.Game;

// Two buttons below the other entries. Both lead to the choice of the match and the stake.
public static partial class MatchEntries
{
    /// <summary>For a match against anybody.</summary>
    public static readonly MatchEntry Stakes = new(
        "match_leagues",
        "icons/league-gold",
        MatchHubSlot.SmallButton,
        order: 10
    )
    {
        OpenAction = static () => MatchSetupPopup.Open(withFriends: false),
        Note = static () => SpecialMatchSchedule.AreRandomShipsOpen ? Localize("match_drawn_ships") : "",
    };

    /// <summary>For a match with friends.</summary>
    public static readonly MatchEntry Friends = new(
        "match_friends",
        "icons/friends",
        MatchHubSlot.SmallButton,
        order: 20
    )
    {
        OpenAction = static () => MatchSetupPopup.Open(withFriends: true),
    };
}
