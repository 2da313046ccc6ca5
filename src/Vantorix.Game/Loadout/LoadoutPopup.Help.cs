namespace Vantorix.Game;

// Shows help to a player who keeps losing a level.
public partial class LoadoutPopup
{
    RetryHelp? highlightedHelp;

    /// <summary>The help that is highlighted here, and in the lists that open from here.</summary>
    internal static RetryHelp? HighlightedHelp => HasInstance ? Instance.highlightedHelp : null;

    /// <summary>Highlights the button that leads to the help, and describes the help above the boosters.</summary>
    void HighlightHelp(RetryHelp help)
    {
        highlightedHelp = help;
        if (!help.IsSelected)
            BoosterButton.StartPulse(ButtonLeadingTo(help).Transform);
        ShowHelp();
    }

    Button ButtonLeadingTo(RetryHelp help)
    {
        if (!help.IsExtraLife)
            return StartingShipButton;
        BoosterButton? extraLife = Array.Find(
            BoosterButtons,
            static button => button.GameObject.IsActiveItself && button.IsFor(RetryHelp.ExtraLife)
        );
        // If the player has no extra life, the list of all boosters sells one.
        return extraLife?.Button ?? AllBoostersButton;
    }

    /// <summary>Shows the description until the player has selected the help.</summary>
    void ShowHelp()
    {
        if (highlightedHelp == null)
            return;
        Text text = BoosterCaption.Get<Text>()!;
        text.Key = "";
        text.Value = highlightedHelp.IsSelected ? Localize("msg_choose_boosters_start") : highlightedHelp.Text;
        text.Color = Color.FromHex(highlightedHelp.IsSelected ? "#A9C9EE" : "#FFE08A");
    }
}
