/*
 * Edits one player's stored progress through a read, change and write cycle against the server.
 * The form rows keep their texts in a dictionary, and a confirmed change validates them, fetches
 * the player's save, applies the texts to the parsed record and posts the result under the version
 * that was loaded. Responses arrive through callbacks on the main thread, so one flag spans both
 * requests and keeps a second change or an undo from starting in between. A copy of the loaded
 * save is kept so that the last change can be sent back.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Support tool for the server's own machine, in the scene DataTool. Loads a player's progress from the server, adds
/// what the form contains, and saves it back. The local player's data is not touched.
/// </summary>
public sealed class PlayerDataTool : Component
{
    const int MaxVipLevel = 12;
    const int LastShip = 10;
    /// <summary>
    /// Must stay a single digit, because IsSkin takes only the last character as the skin.
    /// </summary>
    const int LastSkin = 3;

    // Names of the fields. Those for talents have the names of their cards.
    const string IdField = "Id";
    /// <summary>
    /// Each name serves as the row's label, the key in formValues and, for number fields, the start
    /// of the error message.
    /// </summary>
    const string GoldField = "Gold";
    const string CrystalsField = "Crystals";
    const string LevelField = "Level";
    const string HardStarsField = "Hard stars up to";
    const string CrazyStarsField = "Crazy stars up to";
    const string VipField = "VIP";
    const string ShipsField = "Ships";
    const string DronesField = "Drones";
    const string SkinsField = "Skins";

    /// <summary>
    /// Passed to each request separately, so the load and the save of one change each get their own
    /// ten seconds.
    /// </summary>
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);
    static readonly DevForm Form = new(width: 660, rowHeight: 42, fontSize: 20);

    /// <summary>Keys of the cards that raise talents. A card's level is stored under its key.</summary>
    static readonly string[] CardKeys =
    [
        SaveKeys.CardSuperTime,
        SaveKeys.CardDamage,
        SaveKeys.CardPower,
        SaveKeys.CardSlowBullet,
        SaveKeys.CardSlowEnemy,
        SaveKeys.CardShieldTime,
        SaveKeys.CardBombDamage,
        SaveKeys.CardDroneTime,
        SaveKeys.CardQuestDrop,
        SaveKeys.CardLuckyShip,
    ];

    /// <summary>What was typed into the fields, by their names.</summary>
    readonly Dictionary<string, string> formValues = [];

    DevGroupList groupList = null!;
    Text statusText = null!;
    /// <summary>
    /// Null when there is nothing to undo: before the first change, after a successful undo, or
    /// when the loaded player had no progress.
    /// </summary>
    PlayerSave? progressBeforeChange;

    /// <summary>Whether a change is being sent. The next one must wait for its response.</summary>
    public bool IsChangeRunning { get; private set; }
    /// <summary>
    /// Keeps every message, each after a line break, while the screen shows only the end of it.
    /// </summary>
    public string StatusLog { get; private set; } = "";

    public static void Register() =>
        Scenes.Register("DataTool", static () => new GameObject("DataTool").Add<PlayerDataTool>());

    public string this[string field]
    {
        // A field that was never touched reads as an empty text, the same as one that was cleared.
        // The rest of the code takes that to mean "leave this value alone".
        get => formValues.GetValueOrDefault(field, "");
        set => formValues[field] = value.Trim();
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Screen";
        DevForm.AddBox(Transform, "Back", Vector2.Zero, new Vector2(720, 1280), DevForm.BackgroundColor);
        groupList = new(
            Form,
            Transform,
            new Vector2(0, 130),
            new Vector2(Form.Width, 980),
            [
                new(
                    "Player",
                    [
                        CreateField(IdField),
                        DevRow.CreateButtons(("Change", AskToChange), ("Undo the last change", Undo)),
                    ]
                ),
                new(
                    "Grant",
                    [
                        CreateField(GoldField),
                        CreateField(CrystalsField),
                        CreateField(LevelField),
                        CreateField(HardStarsField),
                        CreateField(CrazyStarsField),
                        CreateField(VipField),
                        CreateField(ShipsField),
                        CreateField(DronesField),
                        CreateField(SkinsField),
                    ]
                ),
                new("Talents", [.. CardKeys.Select(CreateField)], isFolded: true),
            ]
        );
        statusText = Form.AddText(
            Transform,
            "",
            new Vector2(0, -500),
            new Vector2(Form.Width, 230),
            Alignment.LowerLeft
        );
    }

    /// <summary>
    /// The row gets delegates instead of a value, so typed text and values set through the indexer
    /// end up in the same dictionary.
    /// </summary>
    DevRow CreateField(string name) => DevRow.CreateTextField(name, () => this[name], text => this[name] = text);

    protected override void Update() => groupList.Refresh();

    void AddStatus(string message)
    {
        Log.Info(message);
        StatusLog += "\n" + message;
        // Counts lines, not messages, so a message with a line break uses up two of the eight.
        // Escaping comes last because messages can contain text typed into the form.
        statusText.Value = Text.Escape(string.Join('\n', StatusLog.Split('\n').TakeLast(8)));
    }

    /// <summary>Reports errors in the form before asking for confirmation.</summary>
    void AskToChange()
    {
        if (ValidateForm())
            ConfirmPopup.Instance.Show($"Change the progress of {Text.Escape(this[IdField])}?", ChangeProgress);
    }

    bool ValidateForm()
    {
        // Refuses without a message, so pressing the button during a running change does nothing
        // visible.
        if (IsChangeRunning)
            return false;
        // The id is checked here and not in FindFormError, which therefore can return null for a
        // form without a player.
        string? error = this[IdField] == "" ? "Id: a player is needed" : FindFormError();
        if (error == null)
            return true;
        AddStatus(error);
        return false;
    }

    public void ChangeProgress()
    {
        // Validates again, because the form may have changed since the question was asked and this
        // method can also be called without the popup.
        if (!ValidateForm())
            return;
        // Stays set through the load and the save that follows it; Finish clears it.
        IsChangeRunning = true;
        AddStatus("Start progress...." + this[IdField]);
        CallServer(
            HttpMethod.Get,
            $"{ServerEndpoints.Progress}?id={Uri.EscapeDataString(this[IdField])}",
            null,
            OnProgressLoaded
        );
    }

    /// <summary>Returns the first error in the form, or null if everything in it can be granted.</summary>
    public string? FindFormError()
    {
        // Has to come before the limits below: ReadNumber turns unreadable text into 0, so "abc"
        // as a level would pass them.
        foreach ((string name, string text) in formValues)
        {
            // Fields count as numbers unless they are listed here, which covers the talent cards.
            // A new field for text or a list must be added.
            bool isNumberField = name is not (IdField or ShipsField or DronesField or SkinsField);
            if (isNumberField && text != "" && !IsNumber(text))
                return $"{name}: {text} is not a number";
        }

        bool isLevelTooHigh = ReadNumber(LevelField) > GameNumbers.CampaignLevelCount;
        if (isLevelTooHigh)
            return $"Level: {GameNumbers.CampaignLevelCount} is the last one";
        // The higher of the two fields is enough for one check, and blank fields count as 0.
        int lastStarLevel = Math.Max(ReadNumber(HardStarsField), ReadNumber(CrazyStarsField));
        bool areStarsTooHigh = lastStarLevel > GameNumbers.CampaignLevelCount;
        if (areStarsTooHigh)
            return $"Stars: {GameNumbers.CampaignLevelCount} is the last level";
        // A blank field reads as 0 and must be let through, while a typed 0 or 13 is an error.
        bool isVipLevelWrong = this[VipField] != "" && ReadNumber(VipField) is < 1 or > MaxVipLevel;
        if (isVipLevelWrong)
            return $"VIP: {this[VipField]} is not a level from 1 to {MaxVipLevel}";

        // ReadList yields no null entries, so null from Array.Find means that every ship passed.
        string? wrongShip = Array.Find(ReadList(ShipsField), static ship => !IsWithin(ship, LastShip));
        if (wrongShip != null)
            return $"Ships: {wrongShip} is not a ship from 1 to {LastShip}";
        string? wrongDrone = Array.Find(
            ReadList(DronesField),
            static drone => !IsWithin(drone, GameNumbers.DroneCount)
        );
        if (wrongDrone != null)
            return $"Drones: {wrongDrone} is not a drone from 1 to {GameNumbers.DroneCount}";
        string? wrongSkin = Array.Find(ReadList(SkinsField), static skin => !IsSkin(skin));
        if (wrongSkin != null)
            return $"Skins: {wrongSkin} is not a skin";
        return null;
    }

    /// <summary>
    /// NumberStyles.None allows digits only, so "-5", "+5" and "1,000" fail, as does anything above
    /// 2147483647.
    /// </summary>
    static bool IsNumber(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _);

    /// <summary>Returns whether the text is the number of a ship followed by the digit of one of its skins.</summary>
    static bool IsSkin(string text)
    {
        // Needs at least one character for the ship and one for the skin. "103" is ship 10 with
        // skin 3; "14" fails because skin 4 is above LastSkin, and "113" because ship 11 is above
        // LastShip.
        if (text.Length < 2)
            return false;
        string ship = text[..^1];
        string skin = text[^1..];
        return IsWithin(ship, LastShip) && IsWithin(skin, LastSkin);
    }

    int ReadNumber(string field) =>
        int.TryParse(this[field], CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>
    /// "1, 2,,3" gives 1, 2 and 3; a blank field gives an empty array, so nothing is checked or
    /// granted.
    /// </summary>
    string[] ReadList(string field) =>
        this[field].Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static bool IsWithin(string text, int max) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number >= 1 && number <= max;

    void OnProgressLoaded(byte[]? response)
    {
        if (
            response == null
            || JsonSerializer.Deserialize<PlayerSave>(response, JsonSerializerOptions.Web) is not { } saved
        )
        {
            Finish("Load data failed... ");
            return;
        }
        AddStatus("Load data success... " + saved.PlayerId);
        bool hasProgress = saved.ProgressJson != "";
        if (!hasProgress)
            AddStatus($"{saved.PlayerId} has no progress yet, so it starts from nothing");
        PlayerProgress? record = hasProgress ? PlayerProgress.Parse(saved.ProgressJson) : PlayerProgress.CreateEmpty();
        if (record == null)
        {
            Finish("Load data failed... ");
            return;
        }
        // Also discards the copy from an earlier change when this player had no progress. A save
        // loaded at version 7 is copied as version 8, which the undo then sends.
        progressBeforeChange = hasProgress ? CopyForUndo(saved) : null;
        // Must run before the save is built, since the JSON, campaign level and combat power sent
        // are all read from the changed record.
        ApplyForm(record);
        AddStatus("Change new data done!");
        SendProgress(
            new()
            {
                PlayerId = saved.PlayerId,
                ProgressJson = record.ToJson(),
                Version = saved.Version,
                CampaignLevel = record.CampaignLevel,
                CombatPower = record.CombatPower,
            }
        );
    }

    /// <summary>Copies the progress with the version that it will have after the change.</summary>
    static PlayerSave CopyForUndo(PlayerSave saved) =>
        new()
        {
            PlayerId = saved.PlayerId,
            ProgressJson = saved.ProgressJson,
            Version = saved.Version + 1,
            CampaignLevel = saved.CampaignLevel,
            CombatPower = saved.CombatPower,
        };

    /// <summary>
    /// Applies the fields that are filled in. Ships, drones, skins, stars and talents are only ever added or raised.
    /// </summary>
    public void ApplyForm(PlayerProgress record)
    {
        // These four replace the stored value, even with a lower one: 500 in Gold means 500 in
        // total, not 500 more.
        SetNumber(GoldField, SaveKeys.Gold);
        SetNumber(CrystalsField, SaveKeys.Crystals);
        SetNumber(LevelField, SaveKeys.CampaignLevel);
        SetNumber(VipField, SaveKeys.VipLevel);
        if (this[VipField] != "")
            record.SetProtected(SaveKeys.VipPoints, VipStatus.GetPointsForLevel(ReadNumber(VipField)));

        foreach (string card in CardKeys.Where(card => ReadNumber(card) > 0))
        {
            int cardLevel = ReadNumber(card);
            // The card's level is written as typed, even if it is lower than the stored one; only
            // the talent derived from it goes through Raise.
            record.SetProtected(card, cardLevel);
            (TalentId talent, int talentLevel) = TalentLevels.GetCardTalent(card, cardLevel);
            Raise(SaveKeys.TalentLevel + StoredNames.Get(talent), talentLevel);
        }

        const int HardStars = 2;
        const int CrazyStars = 3;
        int crazyLevels = ReadNumber(CrazyStarsField);
        // With hard 10 and crazy 4, levels 1 to 4 get three stars and 5 to 10 get two. With hard 3
        // and crazy 5, all five get three. If both are blank, the loop does not run.
        int starLevels = Math.Max(ReadNumber(HardStarsField), crazyLevels);
        for (int level = 1; level <= starLevels; level++)
            Raise(SaveKeys.LevelStars + level, level <= crazyLevels ? CrazyStars : HardStars);

        // "2, 5" raises the keys SpaceShipDC2 and SpaceShipDC5 to 1.
        AddOwned(ShipsField, "SpaceShipDC");
        AddOwned(DronesField, SaveKeys.DroneOwned);
        AddOwned(SkinsField, SaveKeys.ShipSkinOwned);

        void SetNumber(string field, string key)
        {
            if (this[field] != "")
                record.SetProtected(key, ReadNumber(field));
        }

        void AddOwned(string field, string keyPrefix)
        {
            foreach (string number in ReadList(field))
                Raise(keyPrefix + number, 1);
        }

        // Taking the maximum keeps a stored value that is already higher, such as three stars
        // where the form grants two.
        void Raise(string key, int value) => record.SetProtected(key, Math.Max(record.GetProtected(key), value));
    }

    /// <summary>
    /// Callers set IsChangeRunning first; this method ends the change through Finish. A null
    /// response means failure, and onSuccess is then skipped.
    /// </summary>
    void SendProgress(PlayerSave changed, Action? onSuccess = null)
    {
        AddStatus("Updating data for User... " + changed.PlayerId);
        StringContent body = new(
            JsonSerializer.Serialize(changed, JsonSerializerOptions.Web),
            Encoding.UTF8,
            "application/json"
        );
        CallServer(
            HttpMethod.Post,
            ServerEndpoints.Progress,
            body,
            response =>
            {
                if (response != null)
                    onSuccess?.Invoke();
                Finish(response != null ? "Update data success" : "Update data error");
            }
        );
    }

    /// <summary>
    /// Restores the progress from before the last change. Only works if the player has not played since.
    /// </summary>
    void Undo()
    {
        if (progressBeforeChange == null || IsChangeRunning)
            return;
        IsChangeRunning = true;
        // Goes to the player in the copy, whatever the Id field says now. The copy is dropped only
        // on success, so a failed undo can be tried again.
        SendProgress(progressBeforeChange, () => progressBeforeChange = null);
    }

    void Finish(string message)
    {
        IsChangeRunning = false;
        AddStatus(message);
    }

    /// <summary>
    /// Returns at once and sends from a background task, so results reach the caller only through
    /// onResponse. That runs on the main thread because the handlers change the form's state and
    /// status text.
    /// </summary>
    static void CallServer(HttpMethod method, string path, HttpContent? body, Action<byte[]?> onResponse) =>
        _ = Task.Run(async () =>
        {
            byte[]? response = await ServerLink
                .Send(
                    method,
                    path,
                    body,
                    [(ServerEndpoints.OperatorKeyHeader, OperatorProof.GetProof(ServerLink.Address))],
                    Timeout
                )
                .ConfigureAwait(false);
            World.RunOnMainThread(() => onResponse(response));
        });
}
