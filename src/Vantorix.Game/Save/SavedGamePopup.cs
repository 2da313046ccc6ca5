using System.Globalization;

namespace Vantorix.Game;

/// <summary>Two states of the same player side by side: which one goes on?</summary>
public sealed class SavedGamePopup : SingletonPopup<SavedGamePopup>
{
    const float MomentToRead = 1;
    static readonly Color Warning = Color.Hex("#FF8A80");

    public GameStateItem current = null!, other = null!;
    public Text txtAbout = null!;
    public Button btnKeep = null!, btnRestore = null!;

    /// <summary>Until when each button waits to be read.</summary>
    readonly Dictionary<Button, double> rests = [];

    Action<bool>? answered;

    /// <summary>The level of what each answer ends, where that game is further and the player has not heard it yet.</summary>
    int endedByKeep, endedByRestore;

    public void SetData(SyncData own, SyncData others, Action<bool> answered)
    {
        this.answered = answered;
        (endedByKeep, endedByRestore) = (AtStake(others, own), AtStake(own, others));
        current.SetInfo(own.level, own.gold, own.crystals);
        other.SetInfo(others.level, others.gold, others.crystals);
        Show(null, true, null);
        // It comes by itself, where a finger may be busy.
        Rest(btnKeep);
        Rest(btnRestore);
    }

    void Rest(Button button)
    {
        button.Interactable = false;
        rests[button] = Time.UnscaledNow + MomentToRead;
    }

    protected override void Update()
    {
        if (IsCovered)
        {
            Rest(btnKeep);
            Rest(btnRestore);
        }
        foreach ((Button button, double end) in rests)
            button.Interactable = Time.UnscaledNow >= end;
    }

    /// <summary>By a reward, say, that is claimed in a hurry.</summary>
    bool IsCovered => UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen
        || PopupManager.Instance.popupStacks.Exists(popup => popup.IsShowed && popup.SortOrder() > SortOrder());

    static int AtStake(SyncData ended, SyncData next) => SyncGameManager.CompareData(next, ended) ? 0 : Math.Max(1, ended.level);

    public void OnClickRestore()
    {
        if (endedByRestore == 0)
            Answer(true);
        else
            Warn(Say("save_choice_sure_here", endedByRestore), btnRestore, "save_choice_sure_load");
        endedByRestore = 0;
    }

    public void OnClickKeep()
    {
        if (endedByKeep == 0)
            Answer(false);
        else
            Warn(Say("save_choice_sure", endedByKeep), btnKeep, "save_choice_sure_keep");
        endedByKeep = 0;
    }

    /// <summary>Where the other game is further, one press is not enough to end it.</summary>
    void Warn(string words, Button pressed, string key)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        (txtAbout.Value, txtAbout.Color) = (words, Warning);
        (pressed.Get<Text>()!.Key, pressed.Get<Image>()!.Sprite) = (key, Sprite.Load("ui/button-danger"));
        Rest(pressed);
    }

    /// <summary>There is no way around the choice.</summary>
    public override void Hide() { }

    void Answer(bool restores)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(() => answered?.Invoke(restores));
    }
}

/// <summary>What a saved game has come to.</summary>
public sealed class GameStateItem : Component
{
    public Text level = null!, gold = null!, crystal = null!;

    public void SetInfo(int level, int gold, int crystal)
    {
        this.level.Value = Math.Max(1, level).ToString(CultureInfo.InvariantCulture);
        this.gold.Value = Number(gold);
        this.crystal.Value = Number(crystal);
    }
}
