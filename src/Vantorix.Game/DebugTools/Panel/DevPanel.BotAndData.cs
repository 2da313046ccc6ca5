namespace Vantorix.Game;

// What the controls for the bot and for the player's data do.
public partial class DevPanel
{
    /// <summary>Whether the bot plays every battle from the start.</summary>
    public bool ShouldStartBot;
    public bool ShouldBotStayClose;
    public bool CanBotEvade = true;

    /// <summary>Whether the bot moves to cells of its sensor grid that nothing touches.</summary>
    public bool ShouldBotUseSafeZones;

    public bool IsProfileLogDisabled;

    /// <summary>
    /// In the next boss battle, <see cref="ShipDamageTest"/> tests all ships from this number on. 0 for no test.
    /// </summary>
    public int FirstTestedShip;

    /// <summary>
    /// Whether to report saves that follow each other within a second. Stored on the device, so that it works from the
    /// start of the next run.
    /// </summary>
    public static bool ShouldWarnOfFrequentSaves
    {
        get => Instance.Exists() && SavedValues.GetInt("warnSaves") != 0;
        set => SavedValues.SetInt("warnSaves", value ? 1 : 0);
    }

    public void SetBotEnabled(bool on)
    {
        PlayerBot bot = PlayerBot.SetEnabled(false);
        bot.ShouldStayClose = ShouldBotStayClose;
        bot.CanEvade = CanBotEvade;
        bot.ShouldUseSafeZones = ShouldBotUseSafeZones;
        bot.Enabled = on;
    }

    /// <summary>Restarts a running bot, because it creates its sensors when it is enabled.</summary>
    public void SetBotSafeZones(bool on)
    {
        ShouldBotUseSafeZones = on;
        if (PlayerBot.Instance is { Enabled: true })
            SetBotEnabled(true);
    }

    public void SetBotStayingClose(bool on)
    {
        ShouldBotStayClose = on;
        if (PlayerBot.Instance is { } bot)
            bot.ShouldStayClose = on;
    }

    public void SetBotEvading(bool on)
    {
        CanBotEvade = on;
        if (PlayerBot.Instance is { } bot)
            bot.CanEvade = on;
    }

    public void AddEvolveStones()
    {
        for (int kind = 1; kind <= 10; kind++)
            StoneStock.Add(kind, 1000, null, TransactionSource.None);
    }

    public void MaxOutShips() => ShipPreset.ForPanel.Apply();

    public void CopyPlainData()
    {
        string data = SaveData.ToText();
        Input.Clipboard = data;
        Log.Error("COPIED PLAIN DATA TO CLIPBOARD, length: " + data.Length);
        ToastManager.Instance.Show("Plain data is copied to clipboard");
    }

    public void PastePlainData()
    {
        if (!SaveBackup.Replace(Input.Clipboard))
        {
            Log.Error("FAILED TO LOAD PLAIN DATA FROM CLIPBOARD");
            return;
        }
        Log.Error("LOADED PLAIN DATA FROM CLIPBOARD");
        SaveData.SetBool(DebugSetup.PastedKey, true);
        SaveData.Save();
        Scenes.Load("LoadStart");
    }

    /// <summary>Writes a meaningless entry to the profile log, to test how it is sent.</summary>
    public void TestProfileLog() =>
        ProfileChangeLog.Instance.LogBattleStart(default, null, [GameRandom.Range(0, 100)], null);

    public void OpenSignIn() => SignInPopup.Instance.Show();
}
