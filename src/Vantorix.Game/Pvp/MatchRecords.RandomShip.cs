namespace Vantorix.Game;

// The ship that was drawn for a match with random ships. Unlike the records, it is not saved.
public static partial class MatchRecords
{
    /// <summary>The ship drawn for the match; 0 for other matches. A developer setting can override it.</summary>
    public static int RandomShip
    {
        get
        {
            bool isOverridden = DevPanel.Instance.Exists() && DebugSetup.RandomMatchShip > 0;
            return isOverridden ? DebugSetup.RandomMatchShip : MatchBoosts.RandomShip;
        }
        set
        {
            if (!DevPanel.Instance.Exists())
                MatchBoosts.RandomShip = value;
        }
    }

    public static void ClearRandomShip() => RandomShip = 0;

    public static bool IsRandomShipMatch() => RandomShip != 0;
}
