namespace Vantorix.Game;

// Buttons for choosing the opponent, the league and the bet.
public static partial class MatchEntries
{
    public static readonly MatchEntry Stakes = new("table_stakes", "icons/league-gold", MatchHubSlot.Foot, 10)
    {
        OpenAction = static () => MatchSetupPopup.Open(isFriend: false),
        Note = static () => SpecialMatchSchedule.AreRandomShipsOpen ? Localize("match_drawn_ships") : "",
    };

    public static readonly MatchEntry Friends = new("table_friends", "icons/friends", MatchHubSlot.Foot, 20)
    {
        OpenAction = static () => MatchSetupPopup.Open(isFriend: true),
    };
}
