/*
 * Edits the progress of one player on the server through a form with one text field per value. A
 * change runs in a chain: the form is checked, the user confirms, the progress is loaded, the
 * filled-in fields are applied to the parsed record, and the result is posted back. The flag
 * isProgressing is set before the first request and cleared in Finish, so changes and undos cannot
 * overlap. Requests run in the background, but their responses are handled on the main thread. The
 * progress as it was loaded is kept in a field, from which Undo can post it again.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Support tool for the server's own machine, in the scene DataTool. Loads a player's progress from the server, adds
/// what the form contains, and saves it back. The local player's data is not touched.
/// </summary>
public sealed class MGDataTool : Component
{
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);
    static readonly DevForm Form = new(width: 660, rowHeight: 42, fontSize: 20);

    /// <summary>
    /// Each key serves as the label of its row, as the name of its value in the form and as the key
    /// in the player's record.
    /// </summary>
    static readonly string[] Cards =
    [
        SaveKeys.CARD_SUPER_TIME,
        SaveKeys.CARD_DAMAGE,
        SaveKeys.CARD_POWER,
        SaveKeys.CARD_SLOW_BULLET,
        SaveKeys.CARD_SLOW_ENEMY,
        SaveKeys.CARD_SHIELD_TIME,
        SaveKeys.CARD_BOMB_DAME,
        SaveKeys.CARD_DRONE_TIME,
        SaveKeys.CARD_QUEST_DROP,
        SaveKeys.CARD_LUCKY_SHIP,
    ];

    /// <summary>The form's values by row name.</summary>
    readonly Dictionary<string, string> form = [];

    Action refreshRows = null!;
    Text status = null!;
    /// <summary>
    /// The loaded progress that Undo would send back. Null if there is nothing to restore: before
    /// the first change, after a successful undo, or if the player had no progress yet.
    /// </summary>
    SavedDataVersioned? before;

    /// <summary>Whether a change is being sent. The next one must wait for its response.</summary>
    public bool isProgressing { get; private set; }
    /// <summary>
    /// Collects every message since the scene started, while the screen shows just the end of it.
    /// </summary>
    public string allMsg { get; private set; } = "";

    public static void Register() =>
        Scenes.Register("DataTool", static () => new GameObject("DataTool").Add<MGDataTool>());

    public string this[string field]
    {
        // A row that was never filled in reads as empty text, the same as one that was cleared, so
        // callers need no null check.
        get => form.GetValueOrDefault(field, "");
        set => form[field] = value.Trim();
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Screen";
        DevForm.AddBox(Transform, "Back", Vector2.Zero, new Vector2(720, 1280), DevForm.Back);
        // The row names are also the keys by which the checks and UpdateNewData read the form.
        // Renaming a row here without renaming it there would make its value read as empty.
        refreshRows = Form.AddGroups(
            Transform,
            new Vector2(0, 130),
            new Vector2(Form.Width, 980),
            [
                new(
                    "Player",
                    [Field("Id"), DevControl.Buttons(("Change", AskToChange), ("Undo the last change", Undo))]
                ),
                new(
                    "Grant",
                    [
                        .. "Gold,Crystals,Level,Hard stars up to,Crazy stars up to,VIP,Ships,Drones,Skins"
                            .Split(',')
                            .Select(Field),
                    ]
                ),
                new("Talents", [.. Cards.Select(Field)], isFolded: true),
            ]
        );
        status = Form.AddText(Transform, "", new Vector2(0, -500), new Vector2(Form.Width, 230), TextAnchor.LowerLeft);
    }

    /// <summary>
    /// The control keeps no value of its own here: it reads and writes the form through the
    /// indexer, which trims the text.
    /// </summary>
    DevControl Field(string name) => DevControl.TextField(name, () => this[name], text => this[name] = text);

    protected override void Update() => refreshRows();

    void UpdateStatus(string message)
    {
        Log.Info(message);
        allMsg += "\n" + message;
        // Takes the last eight lines, not messages, so a message with line breaks uses up several.
        // Escaping keeps typed or received text from being read as markup.
        status.Value = Text.Escape(string.Join('\n', allMsg.Split('\n').TakeLast(8)));
    }

    /// <summary>Reports errors in the form before asking for confirmation.</summary>
    void AskToChange()
    {
        if (CanChange())
            DialogConfirm.Instance.Show(
                $"Change the progress of {Text.Escape(this["Id"])}?",
                OnClickChangeData,
                static () => { }
            );
    }

    /// <summary>
    /// While a change is running this returns false without a message. Otherwise the first error
    /// found is shown in the status.
    /// </summary>
    bool CanChange()
    {
        if (isProgressing)
            return false;
        string? error = this["Id"] == "" ? "DeviceID không được để trống" : CheckValidData();
        if (error == null)
            return true;
        UpdateStatus(error);
        return false;
    }

    public void OnClickChangeData()
    {
        // Checked again although AskToChange did so, because the form may have changed while the
        // dialog was open, and because this method can be called without the dialog.
        if (!CanChange())
            return;
        isProgressing = true;
        UpdateStatus("Start progress...." + this["Id"]);
        // Escaping keeps characters such as & or # in the id from changing the query.
        Call(HttpMethod.Get, $"{Doors.Progress}?id={Uri.EscapeDataString(this["Id"])}", null, OnLoadDataComplete);
    }

    /// <summary>Returns the first error in the form, or null if everything in it can be granted.</summary>
    public string? CheckValidData()
    {
        foreach ((string name, string text) in form)
        {
            // NumberStyles.None accepts digits alone, so "500" passes, while "-5", "1,000" and
            // anything above 2147483647 are errors. Empty fields pass, because they mean no
            // change. The id and the lists are left out, as they are not single numbers.
            if (
                name is not ("Id" or "Ships" or "Drones" or "Skins")
                && text != ""
                && !int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _)
            )
                return $"{name}: {text} is not a number";
        }
        // An empty field counts as 0 and so passes these limits.
        if (Number("Level") > GameNumbers.MAX_LEVEL)
            return "Level Unlock bị vượt quá level max";
        if (Number("Crazy stars up to") > GameNumbers.MAX_LEVEL || Number("Hard stars up to") > GameNumbers.MAX_LEVEL)
            return "Level Stars Crazy bị vượt quá level max";
        // An empty field means no change, but a typed 0 is an error, since levels run from 1 to
        // 12.
        if (this["VIP"] != "" && Number("VIP") is < 1 or > 12)
            return "VIP nhập sai";
        // FirstOrDefault returns null if all entries are valid, and then the pattern does not
        // match. Otherwise the variable holds the first wrong entry for the message.
        if (List("Ships").FirstOrDefault(static ship => !IsWithin(ship, 10)) is { } ship)
            return "SpaceShip Unlock không vượt quá khoảng 1-> 10. Giá trị sai : " + ship;
        if (List("Drones").FirstOrDefault(static drone => !IsWithin(drone, GameNumbers.MAX_DRONE)) is { } drone)
            return "Drone: " + drone;
        // The last digit is the skin and the rest is the ship: "103" is skin 3 of ship 10, while
        // "14" is refused because skins end at 3.
        if (List("Skins").FirstOrDefault(static skin => !IsSkin(skin)) is { } skin)
            return "Skin sai : " + skin;
        return null;
    }

    /// <summary>Returns whether the text is the number of a ship followed by that of one of its skins.</summary>
    static bool IsSkin(string text) => text.Length >= 2 && IsWithin(text[..^1], 10) && IsWithin(text[^1..], 3);

    /// <summary>
    /// Returns 0 for empty or unreadable text, so a caller that must tell an empty field from a
    /// typed 0 has to look at the text itself.
    /// </summary>
    int Number(string field) => int.TryParse(this[field], CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>
    /// Empty entries are dropped: "1, ,3" gives "1" and "3", and an empty field gives no entries.
    /// </summary>
    string[] List(string field) =>
        this[field].Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static bool IsWithin(string text, int max) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number >= 1 && number <= max;

    void OnLoadDataComplete(byte[]? response)
    {
        if (
            response == null
            || JsonSerializer.Deserialize<SavedDataVersioned>(response, JsonSerializerOptions.Web) is not { } saved
        )
        {
            Finish("Load data faild... ");
            return;
        }
        UpdateStatus("Load data success... " + saved.id);
        // A player without saved progress is not an error. The change then starts from an empty
        // record, and there is nothing to undo.
        bool hasProgress = saved.data != "";
        if (!hasProgress)
            UpdateStatus($"User không có data gắn với tài khoản có id {saved.id}. Nên tạo mới hoàn toàn data cho user");
        SyncData? record = hasProgress ? SyncData.Parse(saved.data) : SyncData.Empty();
        if (record == null)
        {
            Finish("Load data faild... ");
            return;
        }
        // Cleared first, so that Undo cannot bring back progress from an earlier change, perhaps
        // of another player. The copy gets the next version number: if version 7 was loaded, the
        // change is posted with 7 and an undo with 8.
        before = null;
        if (hasProgress)
            before = new()
            {
                id = saved.id,
                data = saved.data,
                version = saved.version + 1,
                lv = saved.lv,
                cp = saved.cp,
            };
        // Changes the record in place, so it must come before the JSON, level and combat power are
        // read from it below.
        UpdateNewData(record);
        UpdateStatus("Change new data done!");
        UpdateData(
            new()
            {
                id = saved.id,
                data = record.ToJson(),
                version = saved.version,
                lv = record.level,
                cp = record.combatPower,
            }
        );
    }

    /// <summary>
    /// Applies the fields that are filled in. A talent of 0 is ignored. Ships, drones, skins, stars and talents are
    /// only ever added or raised.
    /// </summary>
    public void UpdateNewData(SyncData record)
    {
        // These values replace the old ones and can therefore lower them, unlike those that go
        // through Raise.
        foreach (
            (string field, string key) in new[]
            {
                ("Gold", SaveKeys.GOLD),
                ("Crystals", SaveKeys.CRYSTAl),
                ("Level", SaveKeys.LEVEL),
                ("VIP", SaveKeys.VIP),
            }.Concat(Cards.Select(static card => (card, card)))
        )
        {
            // An empty field leaves the value as it is. A typed 0 sets gold or crystals to 0, but
            // is skipped for a talent card.
            if (this[field] != "" && !(Number(field) == 0 && Cards.Contains(field)))
                record.SetEncoded(key, Number(field));
        }
        // The points are set together with the level, so that the two match.
        if (this["VIP"] != "")
            record.SetEncoded(SaveKeys.VIP_POINT, ItemManager.PointsForVipLevel(Number("VIP")));
        // Besides the entry of the card itself, written above, the player's record has a level for
        // the talent that belongs to the card.
        foreach (string card in Cards.Where(card => Number(card) > 0))
        {
            (TalentID talent, int talentLevel) = ItemManager.TalentOfCard(card, Number(card));
            Raise(SaveKeys.TALENT_LEVEL + talent, talentLevel);
        }
        int crazyLevels = Number("Crazy stars up to");
        // Crazy stars include the hard ones. With hard up to 10 and crazy up to 4, levels 1 to 4
        // are raised to 3 and levels 5 to 10 to 2. With hard up to 3 and crazy up to 5, all five
        // are raised to 3.
        int starLevels = Math.Max(Number("Hard stars up to"), crazyLevels);
        for (int level = 1; level <= starLevels; level++)
            Raise(SaveKeys.PASS_CAMPAIGN + level, level <= crazyLevels ? 3 : 2);
        foreach (
            (string field, string key) in new[]
            {
                ("Ships", "SpaceShipDC"),
                ("Drones", SaveKeys.MINI_SHIP),
                ("Skins", SaveKeys.SKIN),
            }
        )
        {
            // The number is appended to the key as typed, so skin "103" is stored under the skin
            // key followed by 103.
            foreach (string number in List(field))
                Raise(key + number, 1);
        }

        // Keeps the higher value, so a level that already has 3 stays at 3 when 2 is granted.
        void Raise(string key, int value) => record.SetEncoded(key, Math.Max(record.GetEncoded(key), value));
    }

    /// <summary>
    /// Last step of both a change and an undo. The caller must have set isProgressing, which Finish
    /// clears whether or not the request succeeded.
    /// </summary>
    void UpdateData(SavedDataVersioned changed, Action? onSuccess = null)
    {
        UpdateStatus("Updating data for User... " + changed.id);
        StringContent body = new(
            JsonSerializer.Serialize(changed, JsonSerializerOptions.Web),
            Encoding.UTF8,
            "application/json"
        );
        Call(
            HttpMethod.Post,
            Doors.Progress,
            body,
            response =>
            {
                // A null response means that the request failed, so onSuccess is skipped.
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
        if (before == null || isProgressing)
            return;
        isProgressing = true;
        // The copy is dropped only after success, so a failed undo can be tried again.
        UpdateData(before, () => before = null);
    }

    void Finish(string message)
    {
        // Each way in which a change or undo ends after a response comes through here. A new early
        // return in the response handlers must call it too, or the form would stay locked.
        isProgressing = false;
        UpdateStatus(message);
    }

    /// <summary>
    /// Returns at once and sends the request on a background thread, so the form keeps running. The
    /// response is handed back to the main thread, because the handlers change the status text and
    /// the fields of this component.
    /// </summary>
    static void Call(HttpMethod method, string path, HttpContent? body, Action<byte[]?> onResponse) =>
        _ = Task.Run(async () =>
        {
            byte[]? response = await ServerLink
                .Send(method, path, body, [(Doors.OwnerHeader, OwnerProof.For(ServerLink.Address))], Timeout)
                .ConfigureAwait(false);
            World.RunOnMainThread(() => onResponse(response));
        });
}
