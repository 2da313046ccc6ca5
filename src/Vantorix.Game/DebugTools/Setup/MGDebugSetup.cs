namespace Vantorix.Game;

/// <summary>
/// Start screen for developers. Starts a selected battle directly, or the whole game with the player data and test
/// options set here. All settings are kept for the next time.
/// </summary>
public sealed partial class MGDebugSetup : Component
{
    const string NextScene = "LoadStart";
    internal const string Saved = "SAVED";
    const string NotSaved = "NOT SAVED";

    const string LoggingKey = "Logging";
    const string PlainDataKey = "skipEncValid";
    const string AnyVersionKey = "skipLastVer";

    /// <summary>Marks a save that a developer has pasted.</summary>
    internal const string PastedKey = "pastedData";

    /// <summary>Whether requests are sent without the player's id.</summary>
    public static bool skipPassword;

    /// <summary>Whether to log messages that repeat constantly.</summary>
    public static bool logRepeats;

    /// <summary>Number of the ship in every random-ship match. 0 or less means a random one.</summary>
    public static int testRandomShip = -1;

    public static bool skipEncValid
    {
        get => MGEncryptedData.GetBool(PlainDataKey);
        set => MGEncryptedData.SetBool(PlainDataKey, value, skipSaveGap: true);
    }

    public static bool skipLastVer
    {
        get => MGEncryptedData.GetBool(AnyVersionKey);
        set => MGEncryptedData.SetBool(AnyVersionKey, value, skipSaveGap: true);
    }

    SetupScreen screen = null!;

    static MGDebugSetup() =>
        World.OnReset(static () =>
        {
            skipPassword = false;
            logRepeats = false;
            testRandomShip = -1;
        });

    /// <summary>"SAVED", or the reason why the settings are not saved.</summary>
    public string txtOutput { get; private set; } = Saved;

    public static void Register()
    {
        Scenes.Register(
            "DebugSetup",
            static () =>
            {
                MGDebugHotkey.Open();
                new GameObject("DebugSetup").Add<MGDebugSetup>();
            }
        );
        Scenes.Register(
            "DebugSetupTest",
            static () =>
            {
                MGDebugHotkey.Open();
                new GameObject("DebugSetupTest").Add<MGDebugSetupTest>();
            }
        );
    }

    protected override void Wake() => screen = new SetupScreen(GameObject, this);

    protected override void OnEnable() => LoadFields();

    protected override void Start()
    {
        if (MGCryptoLoader.instance is not { uniXtest: true })
            return;
        OnClickUnlockSafe();
        OnSave();
        LoadNextScene(true);
    }

    protected override void LateUpdate() => screen.Refresh();

    void LoadFields()
    {
        foreach (SetupField field in Fields)
            field.Load();
        if (!MGEncryptedData.HasKey(LoggingKey))
            MGEncryptedData.SetInt(LoggingKey, 1);
        foreach (SetupSwitch toggle in Switches)
            toggle.Load();
        battle = DevBattle.Stored;
        txtOutput = Saved;
    }

    public void OnEdit(string text) => txtOutput = NotSaved;

    /// <summary>Saves all fields, or none if one of them is invalid.</summary>
    public void OnSave()
    {
        if (Fields.FirstOrDefault(static field => !field.IsValid) is { } wrong)
        {
            txtOutput = $"{NotSaved}: {wrong.Label} cannot be \"{Text.Escape(wrong.Value)}\"";
            return;
        }
        foreach (SetupField field in Fields)
            field.Save();
        foreach (SetupSwitch toggle in Switches)
            toggle.Save();
        MGEncryptedData.Save(false);
        txtOutput = Saved;
    }

    public void LoadNextScene(bool skipWarning)
    {
        if (!skipWarning && txtOutput != Saved)
        {
            screen.Warning.SetActive(true);
            return;
        }
        ApplySettings();
        screen.Loading.SetActive(true);
        Scenes.Load(NextScene);
    }

    public void CloseWarning() => screen.Warning.SetActive(false);

    public void ApplySettings()
    {
        TutorialMode.skipTuts = tSkipTuts.IsOn;
        skipPassword = tSkipPassword.IsOn;
        logRepeats = tLogRepeats.IsOn;
        skipEncValid = tSkipEncValid.IsOn;
        skipLastVer = tSkipLastVer.IsOn;
        Log.IsVerbose = MGDebug.logging = tLogging.IsOn;
    }
}
