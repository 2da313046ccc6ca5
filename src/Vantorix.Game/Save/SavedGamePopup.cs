using System.Globalization;

namespace Vantorix.Game;

/// <summary>Two states of the same player side by side: which one goes on?</summary>
public sealed class SavedGamePopup : SingletonPopup<SavedGamePopup>
{
    public GameStateItem current = null!, other = null!;

    Action<bool>? answered;

    public void SetData(SyncData own, SyncData others, Action<bool> answered)
    {
        this.answered = answered;
        current.SetInfo(own.level, own.gold, own.crystals);
        other.SetInfo(others.level, others.gold, others.crystals);
        Show(null, true, null);
    }

    public void OnClickRestore() => Answer(true);

    public void OnClickKeep() => Answer(false);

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
