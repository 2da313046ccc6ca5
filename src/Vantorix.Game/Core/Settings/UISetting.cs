/*
 * Drives the settings screen, where on/off values are ints kept by other classes and reached
 * through the getters and setters in switches. Start builds that table, binds the buttons,
 * subscribes to language changes and draws everything once. After that, each handler changes a
 * value at its owner and calls Refresh, which reads all of them again. A change of steering also
 * goes through HideUnusedSettings, because it affects which buttons are visible and how tall the
 * panel is. Closing compares the language with the one noted in Start.
 */
namespace Vantorix.Game;

/// <summary>The settings. Every change applies and is saved at once.</summary>
public partial class UISetting : SingletonPopup<UISetting>
{
    /// <summary>
    /// These references have to be set before Start, which uses them directly or through Refresh
    /// with no null check.
    /// </summary>
    public Button btnSound = null!;
    public Button btnMusic = null!;
    public Button btnMoreInfo = null!;
    public Button btnShowChat = null!;
    public Button btnNotifications = null!;
    public Button btnControl = null!;
    public Button btnPosition = null!;
    public Button btnLanguage = null!;
    public Button btnRestorePurchase = null!;
    public Button btnTerms = null!;
    public Button btnPolicy = null!;
    public Button btnAbout = null!;
    public Button btnClose = null!;
    public Button btnAccount = null!;
    public Button btnGiftCode = null!;
    public Button btnQuit = null!;
    public KeyList keys = null!;
    public Text txtControl = null!;
    public Text txtPosition = null!;
    public Text txtLanguage = null!;

    /// <summary>
    /// A switch of this screen: its button, how to read and store its value, and which value means on.
    /// </summary>
    sealed record Switch(Button Button, Func<int> Get, Action<int> Set, int On = 1);

    /// <summary>
    /// Filled in Start. Toggle and Refresh work on any entry alike, so a new switch needs only a
    /// button field and a row in that table.
    /// </summary>
    Switch[] switches = [];
    LanguageSetting languageBefore;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        // Noted before the language button is bound, so that Hide compares with the language from
        // before any choice made here.
        languageBefore = LocalizationManager.Instance.Current;
        SoundManager sound = SoundManager.Instance;
        switches =
        [
            new(btnSound, sound.GetSoundPref, value => sound.SetSoundPref(value)),
            new(btnMusic, sound.GetMusicPref, sound.SetMusicPref),
            new(btnMoreInfo, ItemManager.GetMoreInfo, ItemManager.SetMoreInfo),
            new(btnShowChat, ItemManager.GetShowChat, ItemManager.SetShowChat),
            new(
                btnNotifications,
                static () => NotificationManager.IsEnabled ? 1 : 0,
                static value => NotificationManager.IsEnabled = value == 1
            ),
        ];
        // Each listener captures the switch of its own round, since foreach declares a new
        // variable every time.
        foreach (Switch setting in switches)
            setting.Button.OnClick.Set(() => Toggle(setting));
        HideUnusedSettings();
        OnPress(btnControl, ClickControl);
        OnPress(btnPosition, ClickPosition);
        OnPress(btnLanguage, ClickLanguage);
        OnPress(btnRestorePurchase, RestorePurchase);
        OnPress(btnAccount, static () => DialogAccount.Instance.Show());
        OnPress(
            btnGiftCode,
            static () =>
            {
                AnalyticsManager.Instance.SubMenuAction(MenuPlace.GiftCode);
                UIFirstOpenGiftCode.Open();
            }
        );
        OnPress(btnTerms, ClickTerms);
        OnPress(btnPolicy, ClickPolicy);
        OnPress(btnAbout, static () => AboutUs.Instance.Show());
        OnPress(btnQuit, AskToQuit);
        OnPress(btnClose, ClickClose);
        ItemManager.UpdateValue();
        // OnDestroy must remove this same handler, or the event would go on calling a destroyed
        // popup.
        LocalizationManager.Instance.OnLanguageSettingChangeEvent += UpdateText;
        Refresh();
    }

    /// <summary>
    /// Hides settings that have no effect on this machine or in this build, and fits the panel to the rest.
    /// </summary>
    void HideUnusedSettings()
    {
        (Button Button, bool HasEffect)[] optionalSettings =
        [
            (btnPosition, ItemManager.isDrag),
            (btnNotifications, BackgroundNotifier.Notify != null),
            (btnShowChat, HomeEntries.Friends.IsOpen),
            (btnRestorePurchase, false),
            (btnTerms, ServiceSettings.Current.WebSite != ""),
            (btnPolicy, ServiceSettings.Current.WebSite != ""),
        ];
        // Counts all children afresh, so repeated calls don't add up their subtractions. The
        // buttons listed above must sit under the same parent as btnSound for the result to be
        // right.
        int visibleCount = btnSound.Transform.Parent!.ChildCount;
        foreach ((Button button, bool hasEffect) in optionalSettings)
        {
            button.GameObject.SetActive(hasEffect);
            if (!hasEffect)
                visibleCount--;
        }
        const float RowHeight = 116;
        const float FrameHeight = 120;
        const float KeyListHeight = 320;
        // Each row has two buttons.
        int rowCount = (visibleCount + 1) / 2;
        UIRect panelRect = btnSound.Transform.Parent.Parent!.GameObject.Get<UIRect>()!;
        // Only the height changes; the width stays as the scene has it. With 12 visible buttons,
        // (12 + 1) / 2 gives 6 rows, and 120 + 320 + 116 * 6 makes 1136. With 11 it is the same,
        // as the last row is then half full.
        panelRect.SizeDelta = panelRect.SizeDelta with { Y = FrameHeight + KeyListHeight + RowHeight * rowCount };
    }

    protected override void OnDestroy()
    {
        // Checked first because without a manager there is no event to leave.
        if (LocalizationManager.hasInstance)
            LocalizationManager.Instance.OnLanguageSettingChangeEvent -= UpdateText;
        base.OnDestroy();
    }

    /// <summary>
    /// The sound comes first here, so it is heard even if the action closes the screen or loads
    /// another scene.
    /// </summary>
    static void OnPress(Button button, Action action) =>
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            action();
        });

    /// <summary>The click plays after the change, so that it is heard exactly when sound is on.</summary>
    void Toggle(Switch setting)
    {
        // Any value but 0 counts as set and becomes 0, and 0 becomes 1, so a toggle stores nothing
        // but 0 or 1.
        setting.Set(setting.Get() != 0 ? 0 : 1);
        SoundManager.PlayClick();
        Refresh();
    }

    void Refresh()
    {
        // A button looks on when its stored value equals On, which is 1 for every entry that Start
        // makes.
        foreach (Switch setting in switches)
            SwitchLook.Show(setting.Button, setting.Get() == setting.On);
        // Follows the same condition that hides the button in HideUnusedSettings, so the two
        // should be changed together.
        btnPosition.Interactable = ItemManager.isDrag;
        UpdateText();
    }

    /// <summary>Shows the names of the selected options.</summary>
    public void UpdateText()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        txtControl.Value = KeyList.SteeringModeName;
        keys.Refresh();
        // isBottom matters only while isDrag is true. With isDrag false the text is the centre
        // one, even if isBottom is still set.
        bool isBottom = ItemManager.isDrag && ItemManager.isBottom;
        txtPosition.Value = texts.GetLocalizedValue(
            isBottom ? LocalizationKey.setting_bottom : LocalizationKey.setting_center
        );
        // Indexed by the enum's numeric value, so a language added to LanguageSetting needs a name
        // at the same place in this list, or this line throws.
        txtLanguage.Value = texts.languageName[(int)texts.Current];
    }

    /// <summary>
    /// Takes the number that also indexes languageName, not a number counted from 1. The cast
    /// accepts any int, so the range is up to the caller.
    /// </summary>
    public void ChangeLanguage(int indexLanguage) =>
        LocalizationManager.Instance.ChangeLanguage((LanguageSetting)indexLanguage);

    void ClickControl()
    {
        ItemManager.ChangeDrag();
        // Must follow ChangeDrag, as it reads isDrag to decide whether btnPosition stays and how
        // many rows are left.
        HideUnusedSettings();
        Refresh();
    }

    void ClickPosition()
    {
        ItemManager.ChangePositionDrag();
        Refresh();
    }

    public static void AskToQuit() => AskToQuit(Localize(LocalizationKey.popup_quit_game));

    /// <summary>
    /// Static and with a free question, so that other screens can ask in their own words without
    /// opening the settings.
    /// </summary>
    public static void AskToQuit(string question) =>
        DialogConfirm.Instance.Warn(question, static () => SyncUtils.QuitApp(false));

    void ClickLanguage() => UIChooseLanguage.Instance.Show();

    /// <summary>All purchases are in the player's own data. Only goods that are still owed can be missing.</summary>
    static void RestorePurchase()
    {
        // Tries to hand out everything owed before counting. What is left in Count then decides
        // the message, so it reports the result of this very attempt.
        OwedGoods.GrantAll();
        ToastManager.instance.Show(
            Localize(
                OwedGoods.Count == 0
                    ? LocalizationKey.txt_restore_purchase_success
                    : LocalizationKey.txt_restore_purchase_failded
            )
        );
    }

    /// <summary>
    /// Joined as plain text: the site address must bring no slash at its end, because the path
    /// brings its own.
    /// </summary>
    void ClickTerms() => Browser.Open(ServiceSettings.Current.WebSite + "/ct-terms-of-service/");

    void ClickPolicy() => Browser.Open(ServiceSettings.Current.WebSite + "/policy/");

    void ClickClose() => Hide();

    /// <summary>Texts that the scene has set by code are still in the old language, so reload it.</summary>
    public override void Hide()
    {
        base.Hide();
        // Reloads only if the language in use now differs from the noted one and no GameManager
        // exists. A running game is therefore not thrown away for the sake of its texts.
        if (languageBefore != LocalizationManager.Instance.Current && !GameManager.hasInstance)
            WaitScene.LoadScene(Scenes.Active);
    }

    /// <summary>Closes the settings and shows the result of a cloud save.</summary>
    public void OnSaveCompleteCallback(bool success, bool accepted) =>
        Hide(() => DialogConfirm.Instance.Show(Localize(success ? "txt_success" : "txt_cant_connect_host")));
}
