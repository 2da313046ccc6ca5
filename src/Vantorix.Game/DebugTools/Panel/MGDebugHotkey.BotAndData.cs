namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>Whether the bot plays every battle from the start.</summary>
    public bool togglePreEnableAI;
    public bool toggleAImelee;
    public bool toggleAIevade = true;

    /// <summary>Whether the bot moves to cells of its sensor grid that nothing touches.</summary>
    public bool toggleAIsensors;

    /// <summary>Whether the profile log is switched off.</summary>
    public bool toggleHack;

    /// <summary>Number of the ship with which the dummy test of the next battle starts. 0 for no test.</summary>
    public int if_TestAllIndex;

    /// <summary>
    /// Whether to report saves that follow each other within a second. Stored on the device, so that it works from the
    /// start of the next run.
    /// </summary>
    public static bool WarnsOfSaves
    {
        get => instance.IsAlive() && Prefs.GetInt("warnSaves") != 0;
        set => Prefs.SetInt("warnSaves", value ? 1 : 0);
    }

    public void OnClickToggleAI(bool on)
    {
        MGPlayerAI bot = MGPlayerAI.Switch(false);
        bot.useMelee = toggleAImelee;
        bot.canEvade = toggleAIevade;
        bot.useSafeZones = toggleAIsensors;
        bot.Enabled = on;
    }

    /// <summary>Restarts a running bot, because it creates its sensors when it is enabled.</summary>
    public void OnToggleAiSensors(bool on)
    {
        toggleAIsensors = on;
        if (MGPlayerAI.instance is { Enabled: true })
            OnClickToggleAI(true);
    }

    public void OnToggleAiMelee(bool on)
    {
        toggleAImelee = on;
        if (MGPlayerAI.instance is { } bot)
            bot.useMelee = on;
    }

    public void OnToggleAiEvade(bool on)
    {
        toggleAIevade = on;
        if (MGPlayerAI.instance is { } bot)
            bot.canEvade = on;
    }

    public void OnClickAddStone()
    {
        for (int kind = 1; kind <= 10; kind++)
            ItemManager.AddEvolveStone(kind, 1000, null, TransactionSource.None);
    }

    public void OnClickMaxShips() => ShipPreset.Panel.Apply();

    public void CopyPlainData()
    {
        string data = MGEncryptedData.GetDataString();
        Input.Clipboard = data;
        Log.Error("COPIED PLAIN DATA TO CLIPBOARD, length: " + data.Length);
        ToastManager.instance.Show("Plain data is copied to clipboard");
    }

    public void PastePlainData()
    {
        if (!SaveBackup.Replace(Input.Clipboard))
        {
            Log.Error("FAILED TO LOAD PLAIN DATA FROM CLIPBOARD");
            return;
        }
        Log.Error("LOADED PLAIN DATA FROM CLIPBOARD");
        MGEncryptedData.SetBool(MGDebugSetup.PastedKey, true);
        MGEncryptedData.Save(false);
        Scenes.Load("LoadStart");
    }

    /// <summary>Writes a meaningless entry to the profile log, to test how it is sent.</summary>
    public void OnClickTestRandom() =>
        UpdateProfileBehaviour.instance.OnPlayingConfirmation(default, null, [Rng.Range(0, 100)], null);

    public void OnClickAuthGG() => UISignIn.Instance.Show();
}
