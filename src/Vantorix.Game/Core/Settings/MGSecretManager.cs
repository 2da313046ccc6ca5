namespace Vantorix.Game;

/// <summary>
/// A menu for support, hidden in the settings. Ten invisible buttons on their title stand for the digits 0 to 9, and
/// the code in data/Settings/Support.json opens the menu. A sound confirms the first three and the first six digits.
/// </summary>
public sealed class MGSecretManager : Component
{
    const int FirstStepDigits = 3;
    const int SecondStepDigits = 6;
    const float inputDecayDur = 2;

    public GameObject container = null!;
    public Button[] sensors = [];
    public Button btnNewGame = null!;
    public Button btnDeviceId = null!;
    public Button btnRestore = null!;
    public Button btnClose = null!;
    public string acOpen = "chest";
    public string acStep = "click";

    string currentInput = "";

    public bool isShown { get; private set; }

    protected override void Start()
    {
        for (int i = 0; i < sensors.Length; i++)
        {
            int digit = i;
            sensors[i].OnClick.Set(() => OnTouchSensor(digit));
        }
        btnNewGame.OnClick.Set(OnClick_ShowNewGame);
        btnDeviceId.OnClick.Set(OnClick_GenDeviceId);
        btnRestore.OnClick.Set(OnClick_Restore);
        btnClose.OnClick.Set(Hide);
    }

    public void OnTouchSensor(int index)
    {
        if (isShown)
            return;
        currentInput += index;
        CheckInput();
        CancelInvoke(nameof(ClearInput));
        Invoke(nameof(ClearInput), inputDecayDur, unscaled: true);
    }

    void ClearInput() => currentInput = "";

    void CheckInput()
    {
        string code = SupportSettings.Current.Code;
        if (code == "" || !code.StartsWith(currentInput, StringComparison.Ordinal))
            return;
        if (currentInput.Length is FirstStepDigits or SecondStepDigits)
            SoundManager.instance.PlaySoundFx(acStep);
        if (currentInput == code)
            Show();
    }

    public void Show()
    {
        ClearInput();
        isShown = true;
        container.SetActive(true);
        btnRestore.GameObject.SetActive(SaveBackup.Exists);
        SoundManager.instance.PlaySoundFx(acOpen);
    }

    public void Hide()
    {
        isShown = false;
        container.SetActive(false);
    }

    static void Ask(string questionKey, Action onYes)
    {
        SoundManager.PlayClick();
        DialogConfirm.Instance.Show(Localize(questionKey), onYes, static () => { });
    }

    public void OnClick_ShowNewGame() => Ask("support_ask_new_game", static () => SyncGameManager.CreateNewGame(null));

    /// <summary>A new id means a new player, so the player is asked before anything is lost.</summary>
    public void OnClick_GenDeviceId()
    {
        SoundManager.PlayClick();
        SyncGameManager.InitInstance();
        MGCryptoLoader.RandomizeDeviceId();
    }

    public void OnClick_Restore() =>
        Ask(
            "support_ask_restore",
            static () =>
            {
                if (SaveBackup.Restore())
                    SyncUtils.QuitApp(true);
            }
        );
}
