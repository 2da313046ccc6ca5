namespace Vantorix.Game;

// Who keeps losing a level finds what would help him.
public partial class UILoadout
{
    RetryHelp? help;

    /// <summary>What is marked here, and in the lists behind it.</summary>
    internal static RetryHelp? Help => hasInstance ? Instance.help : null;

    /// <summary>The way to it beckons, and the words above say what it is.</summary>
    void Mark(RetryHelp help)
    {
        this.help = help;
        BoosterButton? life = Array.Find(boosters, static button => button.GameObject.ActiveSelf && button.Shows(RetryHelp.ExtraLife));
        if (!help.IsTaken)
            BoosterButton.Beckon((!help.IsLife ? btnSpaceship : life?.button ?? btnGold).Transform);
        ShowHelp();
    }

    /// <summary>Until he has taken it.</summary>
    void ShowHelp()
    {
        if (help == null)
            return;
        Text words = boosterWords.Get<Text>()!;
        (words.Key, words.Value) = ("", help.IsTaken ? Say("msg_choose_boosters_start") : help.Words);
        words.Color = Color.Hex(help.IsTaken ? "#A9C9EE" : "#FFE08A");
    }
}
