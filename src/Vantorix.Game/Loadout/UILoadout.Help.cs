namespace Vantorix.Game;

// Shows help to a player who keeps losing a level.
public partial class UILoadout
{
    RetryHelp? help;

    /// <summary>The help that is highlighted here, and in the lists that open from here.</summary>
    internal static RetryHelp? Help => hasInstance ? Instance.help : null;

    /// <summary>Highlights the button that leads to the help, and describes the help above the boosters.</summary>
    void HighlightHelp(RetryHelp help)
    {
        this.help = help;
        BoosterButton? life = Array.Find(
            boosters,
            static button => button.GameObject.ActiveSelf && button.IsFor(RetryHelp.ExtraLife)
        );
        if (!help.IsTaken)
        {
            Button target = help.IsLife ? life?.button ?? btnGold : btnSpaceship;
            BoosterButton.StartPulse(target.Transform);
        }
        ShowHelp();
    }

    /// <summary>Shows the description until the player has selected the help.</summary>
    void ShowHelp()
    {
        if (help == null)
            return;
        Text text = boosterCaption.Get<Text>()!;
        text.Key = "";
        text.Value = help.IsTaken ? Localize("msg_choose_boosters_start") : help.Text;
        text.Color = Color.Hex(help.IsTaken ? "#A9C9EE" : "#FFE08A");
    }
}
