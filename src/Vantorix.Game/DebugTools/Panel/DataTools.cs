namespace Vantorix.Game;

/// <summary>The controls for the player's data and the profile log.</summary>
public sealed class DataTools
{
    public bool IsProfileLogDisabled;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateButtons(("Copy data", CopyPlainData), ("Paste data", PastePlainData)),
            DevControl.CreateButtons(("Add stones", AddEvolveStones), ("Max out ships", MaxOutShips)),
            DevControl.CreateButtons(
                ("Edit data", OpenDataEditor),
                ("Profile log", OpenProfileLog),
                ("Log", DevPanel.OpenLog)
            ),
            DevControl.CreateButtons(
                ("Decompress", SupportDecoder.Decompress),
                ("Compress", SupportDecoder.Compress),
                ("Extract log", SupportDecoder.ExtractProfileLog)
            ),
            DevControl.CreateButtons(
                ("Convert times", SupportDecoder.ConvertTimestamps),
                ("Reset boss record", SupportDecoder.ResetBossRecord)
            ),
            DevControl.CreateTextField(
                "Number to encode",
                static () => "",
                static text => Input.Clipboard = ProtectedData.EncodeValue(DevPanel.ParseNumberOr(text, 0)),
                ContentType.Integer
            ),
            DevControl.CreateTextField(
                "Code to decode",
                static () => "",
                static text => ToastManager.Instance.Show($"{ProtectedData.DecodeValue(text)}"),
                ContentType.Any
            ),
            DevControl.CreateTextField(
                "Plain test text",
                static () => SavedValues.GetString("TestPla1"),
                static text => SavedValues.SetString("TestPla1", text)
            ),
            DevControl.CreateTextField(
                "Encrypted test text",
                static () => SaveData.GetString("TestEnc1"),
                static text => SaveData.SetString("TestEnc1", text)
            ),
            DevControl.CreateButtons(
                ("Save plain data", SavedValues.Save),
                ("Save encrypted data", static () => SaveData.Save())
            ),
            DevControl.CreateButtons(("Test profile log", TestProfileLog), ("Sign in", OpenSignIn)),
            DevControl.CreateSwitch(
                "Warn of many saves",
                static () => ShouldWarnOfFrequentSaves,
                static on => ShouldWarnOfFrequentSaves = on
            ),
            DevControl.CreateSwitch("Disable profile log", () => IsProfileLogDisabled, on => IsProfileLogDisabled = on),
        ];

    /// <summary>
    /// Whether to report saves that follow each other within a second. Stored on the device, so that it works from the
    /// start of the next run.
    /// </summary>
    public static bool ShouldWarnOfFrequentSaves
    {
        get => DevPanel.Instance.Exists() && SavedValues.GetInt("warnSaves") != 0;
        set => SavedValues.SetInt("warnSaves", value ? 1 : 0);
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

    public void OpenProfileLog() => DevWindow.Open<ProfileLogWindow>();

    public void OpenDataEditor() => DevWindow.Open<SaveDataEditor>();
}
