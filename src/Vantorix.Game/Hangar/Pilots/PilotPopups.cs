namespace Vantorix.Game;

/// <summary>The popups that show the player's pilots. Several of them can be open, one above the other.</summary>
static class PilotPopups
{
    /// <summary>Refreshes those that are open. Call this after every change to the pilots.</summary>
    public static void Refresh()
    {
        if (PilotListPopup.HasInstance)
            PilotListPopup.Instance.Refresh();
        if (PilotSquadPopup.HasInstance)
            PilotSquadPopup.Instance.Refresh();
    }
}
