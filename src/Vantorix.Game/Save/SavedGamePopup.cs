using System.Globalization;

namespace Vantorix.Game;

/// <summary>Lets the player choose which of two saved games to continue.</summary>
public sealed class SavedGamePopup : SingletonPopup<SavedGamePopup>
{
    const float IgnoreClicksSeconds = 1;
    static readonly Color WarningColor = Color.FromHex("#FF8A80");

    public SavedGameSummary CurrentGameSummary = null!;
    public SavedGameSummary OtherGameSummary = null!;
    public Text ExplanationText = null!;
    public Button KeepButton = null!;
    public Button RestoreButton = null!;

    /// <summary>Time until which each button ignores taps, so that the player can read it first.</summary>
    readonly Dictionary<Button, double> clicksIgnoredUntil = [];

    /// <summary>Receives whether to restore the server's save.</summary>
    Action<bool>? onAnswered;

    // Each answer gives up one of the two saved games. If that game has more progress than the other one, the first tap
    // only shows a warning with the level that would be lost, and the second tap counts.
    int levelLostByKeep;
    int levelLostByRestore;
    bool hasWarnedAboutKeep;
    bool hasWarnedAboutRestore;

    /// <param name="answered">Receives whether to restore the server's save.</param>
    public void ShowChoice(PlayerProgress local, PlayerProgress remote, Action<bool> answered)
    {
        onAnswered = answered;
        levelLostByKeep = GetLostLevel(remote, local);
        levelLostByRestore = GetLostLevel(local, remote);
        hasWarnedAboutKeep = false;
        hasWarnedAboutRestore = false;
        CurrentGameSummary.Show(local.CampaignLevel, local.Gold, local.Crystals);
        OtherGameSummary.Show(remote.CampaignLevel, remote.Gold, remote.Crystals);
        ShowOnTop();
        // The popup opens by itself, so the player may be about to tap something else.
        IgnoreClicksBriefly(KeepButton);
        IgnoreClicksBriefly(RestoreButton);
    }

    void IgnoreClicksBriefly(Button button)
    {
        button.Interactable = false;
        clicksIgnoredUntil[button] = Time.UnscaledNow + IgnoreClicksSeconds;
    }

    protected override void Update()
    {
        if (IsCovered)
        {
            IgnoreClicksBriefly(KeepButton);
            IgnoreClicksBriefly(RestoreButton);
        }
        foreach ((Button button, double end) in clicksIgnoredUntil)
            button.Interactable = Time.UnscaledNow >= end;
    }

    /// <summary>Whether another popup lies on top, such as a reward, which players close quickly.</summary>
    bool IsCovered =>
        RewardPopup.HasInstance && RewardPopup.Instance.IsOpen
        || PopupManager.Instance.OpenPopups.Exists(popup => popup.IsShown && popup.GetSortOrder() > GetSortOrder());

    /// <summary>
    /// Returns the level of the deleted game if it has more progress than the other one; otherwise 0.
    /// </summary>
    static int GetLostLevel(PlayerProgress deleted, PlayerProgress kept) =>
        ProgressSync.IsAtLeastAsFar(kept, deleted) ? 0 : Math.Max(1, deleted.CampaignLevel);

    public void ClickRestore()
    {
        if (levelLostByRestore == 0 || hasWarnedAboutRestore)
        {
            Answer(restores: true);
            return;
        }
        hasWarnedAboutRestore = true;
        string warning = Localize("save_choice_restore_ask", levelLostByRestore);
        WarnBeforeDeleting(warning, RestoreButton, "save_choice_restore_anyway");
    }

    public void ClickKeep()
    {
        if (levelLostByKeep == 0 || hasWarnedAboutKeep)
        {
            Answer(restores: false);
            return;
        }
        hasWarnedAboutKeep = true;
        string warning = Localize("save_choice_keep_ask", levelLostByKeep);
        WarnBeforeDeleting(warning, KeepButton, "save_choice_keep_anyway");
    }

    /// <summary>
    /// Warns the player that the other saved game has more progress, and asks for a second tap to delete it.
    /// </summary>
    void WarnBeforeDeleting(string message, Button pressed, string buttonTextKey)
    {
        SoundManager.PlayClick();
        ExplanationText.Value = message;
        ExplanationText.Color = WarningColor;
        pressed.Get<Text>()!.Key = buttonTextKey;
        pressed.Get<Image>()!.Sprite = Sprite.Load("ui/button-danger");
        IgnoreClicksBriefly(pressed);
    }

    void Answer(bool restores)
    {
        SoundManager.PlayClick();
        Hide(whenHidden: () => onAnswered?.Invoke(restores));
    }

    /// <summary>
    /// Does nothing, so that the back key cannot close the popup without an answer. An answer closes it by the other
    /// overload, <see cref="BasePopup.Hide(Action)"/>.
    /// </summary>
    public override void Hide() { }
}

/// <summary>The key figures of a saved game, by which the player recognises it.</summary>
public sealed class SavedGameSummary : Component
{
    public Text LevelText = null!;
    public Text GoldText = null!;
    public Text CrystalText = null!;

    public void Show(int level, int gold, int crystals)
    {
        LevelText.Value = Math.Max(1, level).ToString(CultureInfo.InvariantCulture);
        GoldText.Value = FormatNumber(gold);
        CrystalText.Value = FormatNumber(crystals);
    }
}
