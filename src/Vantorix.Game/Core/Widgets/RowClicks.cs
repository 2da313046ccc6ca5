namespace Vantorix.Game;

/// <summary>Turns rows, pictures and texts into something that players can tap.</summary>
static class RowClicks
{
    /// <summary>Makes a tap on a row open a player's card. If the id is empty, a tap does nothing.</summary>
    public static void OpenOnClick(
        this Component row,
        string playerId,
        PlayerCardPlace place = PlayerCardPlace.Elsewhere
    ) => row.OpenOnClick(playerId == "" ? null : () => PlayerCardLoader.OpenCard(playerId, place));

    /// <summary>Makes a tap on a row call an action. Without one, a tap does nothing.</summary>
    public static void OpenOnClick(this Component row, Action? open)
    {
        Button button = row.GameObject.GetOrAdd<Button>();
        // Making the button non-interactable instead would grey it out.
        button.Enabled = open != null;
        button.PressedScale = 0.98f;
        button.Clicked.SetOnlyListener(open ?? (static () => { }));
        if (row.Get<Image>() is { } back)
            back.ReceivesClicks = open != null;
    }
}
