namespace Vantorix.Game;

/// <summary>Reports the use of a super wing to the other players of a match, because some wings affect them.</summary>
public static class SuperWingReporter
{
    public static void ReportToMatch() => MatchFlow.Current?.OwnAttacks.AnnounceWing(BattleEquipment.Wing);
}
