using System.Globalization;

namespace Vantorix.Game;

/// <summary>Lets the player choose which of two saved games to continue.</summary>
public sealed class SavedGamePopup : SingletonPopup<SavedGamePopup>
{
    const float IgnoreTapsSeconds = 1;
    static readonly Color Warning = Color.Hex("#FF8A80");

    public GameStateItem current = null!;
    public GameStateItem other = null!;
    public Text txtAbout = null!;
    public Button btnKeep = null!;
    public Button btnRestore = null!;

    /// <summary>Time until which each button ignores taps, so that the player can read it first.</summary>
    readonly Dictionary<Button, double> tapsIgnoredUntil = [];

    Action<bool>? answered;

    /// <summary>
    /// The level of the game that each answer deletes. 0 if that game has less progress, or once the player has been
    /// warned.
    /// </summary>
    int levelLostByKeep;
    int levelLostByRestore;

    public void SetData(SyncData local, SyncData remote, Action<bool> answered)
    {
        this.answered = answered;
        levelLostByKeep = LostLevel(remote, local);
        levelLostByRestore = LostLevel(local, remote);
        current.SetInfo(local.level, local.gold, local.crystals);
        other.SetInfo(remote.level, remote.gold, remote.crystals);
        ShowOnTop();
        // The popup opens by itself, so the player may be about to tap something else.
        IgnoreTapsBriefly(btnKeep);
        IgnoreTapsBriefly(btnRestore);
    }

    void IgnoreTapsBriefly(Button button)
    {
        button.Interactable = false;
        tapsIgnoredUntil[button] = Time.UnscaledNow + IgnoreTapsSeconds;
    }

    protected override void Update()
    {
        if (IsCovered)
        {
            IgnoreTapsBriefly(btnKeep);
            IgnoreTapsBriefly(btnRestore);
        }
        foreach ((Button button, double end) in tapsIgnoredUntil)
            button.Interactable = Time.UnscaledNow >= end;
    }

    /// <summary>Whether another popup lies on top, such as a reward, which players close quickly.</summary>
    bool IsCovered =>
        UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen
        || PopupManager.Instance.popupStacks.Exists(popup => popup.IsShowed && popup.SortOrder() > SortOrder());

    static int LostLevel(SyncData deleted, SyncData kept) =>
        SyncGameManager.CompareData(kept, deleted) ? 0 : Math.Max(1, deleted.level);

    public void OnClickRestore()
    {
        if (levelLostByRestore == 0)
            Answer(true);
        else
            Warn(Localize("save_choice_sure_here", levelLostByRestore), btnRestore, "save_choice_sure_load");
        levelLostByRestore = 0;
    }

    public void OnClickKeep()
    {
        if (levelLostByKeep == 0)
            Answer(false);
        else
            Warn(Localize("save_choice_sure", levelLostByKeep), btnKeep, "save_choice_sure_keep");
        levelLostByKeep = 0;
    }

    /// <summary>
    /// Warns the player that the other saved game has more progress, and asks for a second tap to delete it.
    /// </summary>
    void Warn(string message, Button pressed, string buttonTextKey)
    {
        SoundManager.PlayClick();
        txtAbout.Value = message;
        txtAbout.Color = Warning;
        pressed.Get<Text>()!.Key = buttonTextKey;
        pressed.Get<Image>()!.Sprite = Sprite.Load("ui/button-danger");
        IgnoreTapsBriefly(pressed);
    }

    /// <summary>The player has to choose, so nothing else closes this popup.</summary>
    public override void Hide() { }

    void Answer(bool restores)
    {
        SoundManager.PlayClick();
        Hide(() => answered?.Invoke(restores));
    }
}

/// <summary>Summary of a saved game.</summary>
public sealed class GameStateItem : Component
{
    public Text level = null!;
    public Text gold = null!;
    public Text crystal = null!;

    public void SetInfo(int level, int gold, int crystal)
    {
        this.level.Value = Math.Max(1, level).ToString(CultureInfo.InvariantCulture);
        this.gold.Value = Number(gold);
        this.crystal.Value = Number(crystal);
    }
}
