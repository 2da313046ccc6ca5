namespace Vantorix.Game;

/// <summary>The controls for the player's data and the profile log.</summary>
public sealed class DataTools
{
    // Two texts with which a developer can check that both kinds of storage are written.
    const string PlainTestKey = "TestPla1";
    const string EncryptedTestKey = "TestEnc1";

    public bool IsProfileLogDisabled;

    internal DevRow[] CreateRows() =>
        [
            // The save file
            DevRow.CreateButtons(("Copy data", CopyData), ("Paste data", PasteData), ("Edit data", OpenDataEditor)),
            DevRow.CreateTextField(
                "Number to encode",
                static () => "",
                static text => Input.Clipboard = ProtectedData.EncodeValue(TypedText.ParseNumberOr(text, 0)),
                ContentType.Integer
            ),
            DevRow.CreateTextField(
                "Code to decode",
                static () => "",
                static text => ToastManager.Instance.Show($"{ProtectedData.DecodeValue(text)}"),
                ContentType.Any
            ),
            DevRow.CreateTextField(
                "Plain test text",
                static () => SavedValues.GetString(PlainTestKey),
                static text => SavedValues.SetString(PlainTestKey, text)
            ),
            DevRow.CreateTextField(
                "Encrypted test text",
                static () => SaveData.GetString(EncryptedTestKey),
                static text => SaveData.SetString(EncryptedTestKey, text)
            ),
            DevRow.CreateButtons(
                ("Save plain data", SavedValues.Save),
                ("Save encrypted data", static () => SaveData.Save())
            ),
            DevRow.CreateSwitch(
                "Warn of many saves",
                static () => ShouldWarnOfFrequentSaves,
                static on => ShouldWarnOfFrequentSaves = on
            ),
            // Texts from players
            DevRow.CreateButtons(
                ("Decompress", SupportDecoder.Decompress),
                ("Compress", SupportDecoder.Compress),
                ("Extract log", SupportDecoder.ExtractProfileLog)
            ),
            DevRow.CreateButtons(("Convert times", SupportDecoder.ConvertTimestamps)),
            // Logs
            DevRow.CreateButtons(
                ("Log", DevPanel.OpenLog),
                ("Profile log", OpenProfileLog),
                ("Test profile log", TestProfileLog)
            ),
            DevRow.CreateSwitch("Disable profile log", () => IsProfileLogDisabled, on => IsProfileLogDisabled = on),
            // The player
            DevRow.CreateButtons(("Add stones", AddEvolveStones), ("Max out ships", ShipPreset.ForPanel.Apply)),
            DevRow.CreateButtons(("Reset boss record", BossFightRecords.Reset), ("Sign in", OpenSignIn)),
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

    /// <summary>Copies the save file to the clipboard, decoded to plain text.</summary>
    public static void CopyData()
    {
        string data = SaveData.ToText();
        Input.Clipboard = data;
        Report($"Copied the save data to the clipboard, length: {data.Length}");
        ToastManager.Instance.Show("The save data is in the clipboard");
    }

    /// <summary>Replaces the save file with a copy that is in the clipboard, and starts the game with it.</summary>
    static void PasteData()
    {
        if (!TryReplaceData(Input.Clipboard))
            return;
        SaveData.Save();
        Scenes.Load("Startup");
    }

    /// <summary>Replaces the save file with a copy. Returns false and changes nothing if it cannot be read.</summary>
    public static bool TryReplaceData(string copy)
    {
        if (!SaveBackup.Replace(copy))
        {
            Report("The text is not a copy of a save file");
            return false;
        }
        SaveData.SetBool(DebugSetup.PastedKey, true);
        Report("Replaced the save data");
        return true;
    }

    /// <summary>Writes a line as an error, because the console shows nothing else unless the game is verbose.</summary>
    static void Report(string line) => Log.Error(line);

    /// <summary>Writes a meaningless entry to the profile log, to test how it is sent.</summary>
    static void TestProfileLog() =>
        ProfileChangeLog.Instance.LogBattleStart(default, date: null, [GameRandom.Range(0, 100)], bindingToken: null);

    static void OpenProfileLog() => DevWindow.Open<ProfileLogWindow>();

    static void OpenDataEditor() => DevWindow.Open<SaveDataEditor>();

    static void OpenSignIn() => SignInPopup.Instance.Show();

    static void AddEvolveStones()
    {
        for (int kind = 1; kind <= StoneStock.KindCount; kind++)
            StoneStock.Add(kind, 1000, null, TransactionSource.None);
    }
}
