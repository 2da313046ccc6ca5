namespace Vantorix.Game;

/// <summary>
/// What the loadout recommends after a defeat: help for a player who keeps losing the level, or else something that the
/// player has never tried. The button that leads to it pulses.
/// </summary>
sealed class LoadoutRecommendation(BoosterSelection selection)
{
    /// <summary>The recommended help; null for none, or if something untried is recommended instead.</summary>
    public RetryHelp? Help { get; private set; }

    /// <summary>Decides what to recommend, and highlights it.</summary>
    public void Begin()
    {
        int level = LoadoutPopup.Instance.Level;
        Help = RetryHelp.Find(level);
        if (Help == null)
        {
            if (LastBattle.LostLevel == level)
                HighlightUntried();
            return;
        }
        if (!Help.IsSelected)
            BoosterButton.StartPulse(GetButton(Help).Transform);
        ShowCaption();
    }

    void HighlightUntried()
    {
        if (LoadoutBoosters.FindUntried() is { } untried)
        {
            selection.GetButton(untried).Hint();
        }
        else if (selection.StartingShipButton.GameObject.IsActiveSelf && ExtraShips.IsUntried)
        {
            ExtraShips.MarkTried();
            BoosterButton.StartPulse(selection.StartingShipButton.Transform);
        }
    }

    Button GetButton(RetryHelp help)
    {
        if (!help.IsExtraLife)
            return selection.StartingShipButton;
        BoosterButton extraLife = selection.GetButton(RetryHelp.ExtraLife);
        // If the player has no extra life, the list of all boosters sells one.
        return extraLife.GameObject.IsActiveSelf ? extraLife.Button : selection.AllBoostersButton;
    }

    /// <summary>Describes the help above the buttons until the player has selected it.</summary>
    public void ShowCaption()
    {
        if (Help == null)
            return;
        Text caption = selection.Caption;
        caption.Key = "";
        caption.Value = Help.IsSelected ? Localize("msg_choose_boosters_start") : Help.Text;
        caption.Color = Color.FromHex(Help.IsSelected ? "#A9C9EE" : "#FFE08A");
    }
}
