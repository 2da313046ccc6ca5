using System.Globalization;

namespace Vantorix.Game;

/// <summary>Two states of the same player side by side: which one goes on?</summary>
public sealed class SavedGamePopup : SingletonPopup<SavedGamePopup>
{
    const float MomentToRead = 1;
    static readonly Color Warning = Color.Hex("#FF8A80");

    public GameStateItem current = null!, other = null!;
    public Text txtAbout = null!, txtKeep = null!;
    public Button btnKeep = null!;
    public Image imgKeep = null!;

    Action<bool>? answered;
    int levelAtStake;

    public void SetData(SyncData own, SyncData others, Action<bool> answered)
    {
        this.answered = answered;
        levelAtStake = SyncGameManager.CompareData(own, others) ? 0 : Math.Max(1, others.level);
        current.SetInfo(own.level, own.gold, own.crystals);
        other.SetInfo(others.level, others.gold, others.crystals);
        Show(null, true, null);
    }

    public void OnClickRestore() => Answer(true);

    /// <summary>Where the other game is further, one press is not enough to end it.</summary>
    public void OnClickKeep()
    {
        if (levelAtStake == 0)
        {
            Answer(false);
            return;
        }
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        (txtAbout.Value, txtAbout.Color) = (Say("save_choice_sure", levelAtStake), Warning);
        (txtKeep.Key, imgKeep.Sprite) = ("save_choice_sure_keep", Sprite.Load("ui/button-danger"));
        levelAtStake = 0;
        btnKeep.Interactable = false;
        Invoke(() => btnKeep.Interactable = true, MomentToRead, unscaled: true);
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
