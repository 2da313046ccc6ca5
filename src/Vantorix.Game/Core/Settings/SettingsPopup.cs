/*
 * Runs the settings panel: Start pairs each on/off button with its getter and setter, binds the
 * other buttons and listens for language changes. A click on a switch stores the value with the
 * manager or settings class that owns it, then Refresh reads the values back and redraws, so the
 * popup keeps no copy of them. HideUnusedSettings decides which optional buttons show and sizes
 * the panel to match. The language noted in Start lets Hide tell whether the scene must be
 * reloaded.
 */
namespace Vantorix.Game;

/// <summary>The settings. Every change applies and is saved at once.</summary>
public partial class SettingsPopup : SingletonPopup<SettingsPopup>
{
    const int ButtonsPerRow = 2;
    const float RowHeight = 116;
    const float FrameHeight = 120;
    const float KeyListHeight = 320;

    /// <summary>
    /// Start and the methods it calls use these fields without a null check, so they must all be
    /// assigned before it runs.
    /// </summary>
    public Button SoundButton = null!;
    public Button MusicButton = null!;
    public Button PendingChangesButton = null!;
    public Button ShowChatButton = null!;
    public Button NotificationsButton = null!;
    public Button SteeringButton = null!;
    public Button ShipPositionButton = null!;
    public Button LanguageButton = null!;
    public Button RestorePurchaseButton = null!;
    public Button TermsButton = null!;
    public Button PolicyButton = null!;
    public Button AboutButton = null!;
    public Button CloseButton = null!;
    public Button AccountButton = null!;
    public Button GiftCodeButton = null!;
    public Button QuitButton = null!;
    public KeyList Keys = null!;
    public Text SteeringText = null!;
    public Text ShipPositionText = null!;
    public Text LanguageText = null!;

    /// <summary>A switch of this screen: its button, and how to read and store its value.</summary>
    sealed record Switch(Button Button, Func<bool> Get, Action<bool> Set);

    /// <summary>
    /// Empty until Start fills it, so an earlier Refresh would draw no switches.
    /// </summary>
    Switch[] switches = [];

    /// <summary>The language when the settings were opened.</summary>
    LanguageSetting languageBefore;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        languageBefore = LocalizationManager.Instance.CurrentLanguage;
        SoundManager sound = SoundManager.Instance;
        switches =
        [
            new(SoundButton, sound.IsSoundEnabled, value => sound.SetSoundEnabled(value)),
            new(MusicButton, sound.IsMusicEnabled, sound.SetMusicEnabled),
            new(PendingChangesButton, GameSettings.ArePendingChangesShown, GameSettings.SetPendingChangesShown),
            new(ShowChatButton, GameSettings.IsChatShown, GameSettings.SetChatShown),
            new(
                NotificationsButton,
                static () => NotificationManager.IsEnabled,
                static value => NotificationManager.IsEnabled = value
            ),
        ];
        // The loop variable is new in each round, so every listener keeps its own switch.
        foreach (Switch setting in switches)
            setting.Button.Clicked.SetOnlyListener(() => Toggle(setting));
        HideUnusedSettings();
        BindButton(SteeringButton, ClickSteering);
        BindButton(ShipPositionButton, ClickPosition);
        BindButton(LanguageButton, ClickLanguage);
        BindButton(RestorePurchaseButton, RestorePurchase);
        BindButton(AccountButton, static () => AccountPopup.Instance.Show());
        BindButton(
            GiftCodeButton,
            static () =>
            {
                AnalyticsManager.Instance.ReportMenuOpened(MenuFeature.GiftCode);
                FirstGiftCodePopup.ShowOrOpenGiftCodes();
            }
        );
        BindButton(TermsButton, ClickTerms);
        BindButton(PolicyButton, ClickPolicy);
        BindButton(AboutButton, static () => AboutPopup.Instance.Show());
        BindButton(QuitButton, AskToQuit);
        BindButton(CloseButton, ClickClose);
        GameSettings.LoadSteering();
        // Paired with the removal in OnDestroy. Without that, the manager would keep this popup
        // referenced and call it after its texts are gone.
        LocalizationManager.Instance.LanguageChanged += ShowSelectedOptions;
        Refresh();
    }

    /// <summary>
    /// Hides settings that have no effect on this machine or in this build, and fits the panel to the rest.
    /// </summary>
    void HideUnusedSettings()
    {
        (Button Button, bool HasEffect)[] optionalSettings =
        [
            (ShipPositionButton, GameSettings.ShouldMoveToPointer),
            (NotificationsButton, BackgroundNotifier.Notify != null),
            (ShowChatButton, HomeEntries.Friends.IsUnlocked),
            // Purchases are saved with the progress, so there is usually nothing to restore.
            (RestorePurchaseButton, HasEffect: false),
            (TermsButton, ServiceSettings.Current.WebSite != ""),
            (PolicyButton, ServiceSettings.Current.WebSite != ""),
        ];
        // Starts from the full child count on every call and takes off one per hidden button. This
        // holds only while the optional buttons share SoundButton's parent; one placed elsewhere
        // would be subtracted without having been counted.
        int visibleCount = SoundButton.Transform.Parent!.ChildCount;
        foreach ((Button button, bool hasEffect) in optionalSettings)
        {
            button.GameObject.SetActive(hasEffect);
            if (!hasEffect)
                visibleCount--;
        }
        // Rounds up, so a last row with one button still gets its full height. With 13 visible
        // buttons, (13 + 2 - 1) / 2 gives 7 rows, and the height becomes 120 + 320 + 116 * 7 =
        // 1252.
        int rowCount = (visibleCount + ButtonsPerRow - 1) / ButtonsPerRow;
        // The panel is found as the grandparent of SoundButton, so moving that button to another
        // level of the scene tree would resize the wrong object or fail.
        UIRect panelRect = SoundButton.Transform.Parent.Parent!.GameObject.Get<UIRect>()!;
        panelRect.SizeDelta = panelRect.SizeDelta with { Y = FrameHeight + KeyListHeight + RowHeight * rowCount };
    }

    protected override void OnDestroy()
    {
        // When the manager is already gone, there is no subscription left to remove.
        if (LocalizationManager.HasInstance)
            LocalizationManager.Instance.LanguageChanged -= ShowSelectedOptions;
        base.OnDestroy();
    }

    /// <summary>
    /// Plays the click before the action, the reverse of Toggle, because these actions don't switch
    /// the sound itself.
    /// </summary>
    static void BindButton(Button button, Action action) =>
        button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            action();
        });

    /// <summary>The click plays after the change, so that it is heard exactly when sound is on.</summary>
    void Toggle(Switch setting)
    {
        // The new value is the opposite of the stored one, not of what the button shows. Refresh
        // then reads it back, so the button shows what was really stored.
        setting.Set(!setting.Get());
        SoundManager.PlayClick();
        Refresh();
    }

    void Refresh()
    {
        foreach (Switch setting in switches)
            SwitchLook.Show(setting.Button, setting.Get());
        // Refresh only enables or disables this button. Showing it and resizing the panel is left
        // to HideUnusedSettings, so a change of steering needs both calls.
        ShipPositionButton.Interactable = GameSettings.ShouldMoveToPointer;
        ShowSelectedOptions();
    }

    /// <summary>Shows the names of the selected options.</summary>
    public void ShowSelectedOptions()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        SteeringText.Value = KeyList.SteeringModeName;
        Keys.Refresh();
        // The stored position counts only while the ship moves to the pointer. In other modes the
        // text says centre, whatever is stored.
        bool isBottom = GameSettings.ShouldMoveToPointer && GameSettings.ShouldStayAbovePointer;
        ShipPositionText.Value = texts.GetText(
            isBottom ? LocalizationKey.setting_bottom : LocalizationKey.setting_center
        );
        // The numeric value of the language is the index here, so the names must be in the order
        // of LanguageSetting.
        LanguageText.Value = texts.LanguageNames[(int)texts.CurrentLanguage];
    }

    /// <summary>
    /// Expects the numeric value of a LanguageSetting. The cast doesn't check the range, so the
    /// caller must pass a defined one.
    /// </summary>
    public void ChangeLanguage(int languageIndex) =>
        LocalizationManager.Instance.ChangeLanguage((LanguageSetting)languageIndex);

    void ClickSteering()
    {
        GameSettings.SwitchSteering();
        // The position button depends on the steering, so the visible buttons and the panel height
        // are worked out again before the redraw.
        HideUnusedSettings();
        Refresh();
    }

    void ClickPosition()
    {
        GameSettings.ToggleAbovePointer();
        Refresh();
    }

    public static void AskToQuit() => AskToQuit(Localize(LocalizationKey.popup_quit_game));

    /// <summary>
    /// Only opens the question. The quit is passed along as a callback, so this method returns
    /// before the player has answered.
    /// </summary>
    public static void AskToQuit(string question) =>
        ConfirmPopup.Instance.AskWithWarning(question, static () => GameExit.Quit(restart: false));

    void ClickLanguage() => LanguagePopup.Instance.Show();

    /// <summary>All purchases are in the player's own data. Only goods that are still owed can be missing.</summary>
    static void RestorePurchase()
    {
        // Granting comes first, so the count below is what could not be granted: 0 shows the
        // success text, anything more the failure text.
        OwedGoods.GrantAll();
        ToastManager.Instance.Show(
            Localize(
                OwedGoods.Count == 0
                    ? LocalizationKey.txt_restore_purchase_success
                    : LocalizationKey.txt_restore_purchase_failded
            )
        );
    }

    /// <summary>
    /// The path starts with a slash, so the WebSite setting should end without one. An empty
    /// setting never gets here by a click, because the button is then hidden.
    /// </summary>
    void ClickTerms() => Browser.Open(ServiceSettings.Current.WebSite + "/ct-terms-of-service/");

    void ClickPolicy() => Browser.Open(ServiceSettings.Current.WebSite + "/policy/");

    void ClickClose() => Hide();

    /// <summary>
    /// Also reloads the scene after a change of language, because texts that it has set by code are still in the old
    /// one.
    /// </summary>
    public override void Hide()
    {
        base.Hide();
        // Compares only the first and the last language, so switching away and back again causes
        // no reload. While a BattleManager exists the scene is kept, since loading it again would
        // restart it.
        if (languageBefore != LocalizationManager.Instance.CurrentLanguage && !BattleManager.HasInstance)
            LoadingOverlay.LoadScene(Scenes.ActiveName);
    }

    /// <summary>Closes the settings and shows whether a cloud save has reached the server.</summary>
    public void CloseAndShowSaveResult(bool isReached) =>
        Hide(() => ConfirmPopup.Instance.Show(Localize(isReached ? "txt_success" : "server_unreachable")));
}
