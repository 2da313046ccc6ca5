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
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);
    static readonly DevForm Form = new(width: 660, rowHeight: 42, fontSize: 20);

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

    /// <summary>The form's values by row name.</summary>
    readonly Dictionary<string, string> formValues = [];

    Action refreshRows = null!;
    Text statusText = null!;
    PlayerSave? progressBeforeChange;

    /// <summary>Whether a change is being sent. The next one must wait for its response.</summary>
    public bool IsChangeRunning { get; private set; }
    public string StatusLog { get; private set; } = "";

    public static void Register() =>
        Scenes.Register("DataTool", static () => new GameObject("DataTool").Add<PlayerDataTool>());

    public string this[string field]
    {
        get => formValues.GetValueOrDefault(field, "");
        set => formValues[field] = value.Trim();
    }

    protected override void Wake()
    {
        Canvas canvas = GameObject.Add<Canvas>();
        canvas.SortingLayer = "Screen";
        DevForm.AddBox(Transform, "Back", Vector2.Zero, new Vector2(720, 1280), DevForm.BackgroundColor);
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
                new("Talents", [.. CardKeys.Select(Field)], isFolded: true),
            ]
        );
        statusText = Form.AddText(
            Transform,
            "",
            new Vector2(0, -500),
            new Vector2(Form.Width, 230),
            TextAnchor.LowerLeft
        );
    }

    DevControl Field(string name) => DevControl.TextField(name, () => this[name], text => this[name] = text);

    protected override void Update() => refreshRows();

    void AddStatus(string message)
    {
        Log.Info(message);
        StatusLog += "\n" + message;
        statusText.Value = Text.Escape(string.Join('\n', StatusLog.Split('\n').TakeLast(8)));
    }

    /// <summary>Reports errors in the form before asking for confirmation.</summary>
    void AskToChange()
    {
        if (CanChange())
            ConfirmPopup.Instance.Show(
                $"Change the progress of {Text.Escape(this["Id"])}?",
                ChangeProgress,
                static () => { }
            );
    }

    bool CanChange()
    {
        if (IsChangeRunning)
            return false;
        string? error = this["Id"] == "" ? "DeviceID không được để trống" : FindFormError();
        if (error == null)
            return true;
        AddStatus(error);
        return false;
    }

    public void ChangeProgress()
    {
        if (!CanChange())
            return;
        IsChangeRunning = true;
        AddStatus("Start progress...." + this["Id"]);
        CallServer(
            HttpMethod.Get,
            $"{ServerEndpoints.Progress}?id={Uri.EscapeDataString(this["Id"])}",
            null,
            OnProgressLoaded
        );
    }

    /// <summary>Returns the first error in the form, or null if everything in it can be granted.</summary>
    public string? FindFormError()
    {
        foreach ((string name, string text) in formValues)
        {
            if (
                name is not ("Id" or "Ships" or "Drones" or "Skins")
                && text != ""
                && !int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _)
            )
                return $"{name}: {text} is not a number";
        }
        if (ReadNumber("Level") > GameNumbers.CampaignLevelCount)
            return "Level Unlock bị vượt quá level max";
        if (
            ReadNumber("Crazy stars up to") > GameNumbers.CampaignLevelCount
            || ReadNumber("Hard stars up to") > GameNumbers.CampaignLevelCount
        )
            return "Level Stars Crazy bị vượt quá level max";
        if (this["VIP"] != "" && ReadNumber("VIP") is < 1 or > 12)
            return "VIP nhập sai";
        if (ReadList("Ships").FirstOrDefault(static ship => !IsWithin(ship, 10)) is { } ship)
            return "SpaceShip Unlock không vượt quá khoảng 1-> 10. Giá trị sai : " + ship;
        if (ReadList("Drones").FirstOrDefault(static drone => !IsWithin(drone, GameNumbers.DroneCount)) is { } drone)
            return "Drone: " + drone;
        if (ReadList("Skins").FirstOrDefault(static skin => !IsSkin(skin)) is { } skin)
            return "Skin sai : " + skin;
        return null;
    }

    /// <summary>Returns whether the text is the number of a ship followed by that of one of its skins.</summary>
    static bool IsSkin(string text) => text.Length >= 2 && IsWithin(text[..^1], 10) && IsWithin(text[^1..], 3);

    int ReadNumber(string field) =>
        int.TryParse(this[field], CultureInfo.InvariantCulture, out int number) ? number : 0;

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
            Finish("Load data faild... ");
            return;
        }
        AddStatus("Load data success... " + saved.PlayerId);
        bool hasProgress = saved.ProgressJson != "";
        if (!hasProgress)
            AddStatus(
                $"User không có data gắn với tài khoản có id {saved.PlayerId}. Nên tạo mới hoàn toàn data cho user"
            );
        PlayerProgress? record = hasProgress ? PlayerProgress.Parse(saved.ProgressJson) : PlayerProgress.CreateEmpty();
        if (record == null)
        {
            Finish("Load data faild... ");
            return;
        }
        progressBeforeChange = null;
        if (hasProgress)
            progressBeforeChange = new()
            {
                PlayerId = saved.PlayerId,
                ProgressJson = saved.ProgressJson,
                Version = saved.Version + 1,
                CampaignLevel = saved.CampaignLevel,
                CombatPower = saved.CombatPower,
            };
        ApplyForm(record);
        AddStatus("Change new data done!");
        SendProgress(
            new()
            {
                PlayerId = saved.PlayerId,
                ProgressJson = record.ToJson(),
                Version = saved.Version,
                CampaignLevel = record.Level,
                CombatPower = record.CombatPower,
            }
        );
    }

    /// <summary>
    /// Applies the fields that are filled in. A talent of 0 is ignored. Ships, drones, skins, stars and talents are
    /// only ever added or raised.
    /// </summary>
    public void ApplyForm(PlayerProgress record)
    {
        foreach (
            (string field, string key) in new[]
            {
                ("Gold", SaveKeys.Gold),
                ("Crystals", SaveKeys.Crystals),
                ("Level", SaveKeys.CampaignLevel),
                ("VIP", SaveKeys.VipLevel),
            }.Concat(CardKeys.Select(static card => (card, card)))
        )
        {
            if (this[field] != "" && !(ReadNumber(field) == 0 && CardKeys.Contains(field)))
                record.SetEncoded(key, ReadNumber(field));
        }
        if (this["VIP"] != "")
            record.SetEncoded(SaveKeys.VipPoints, PlayerState.PointsForVipLevel(ReadNumber("VIP")));
        foreach (string card in CardKeys.Where(card => ReadNumber(card) > 0))
        {
            (TalentId talent, int talentLevel) = PlayerState.TalentOfCard(card, ReadNumber(card));
            Raise(SaveKeys.TalentLevel + talent, talentLevel);
        }
        int crazyLevels = ReadNumber("Crazy stars up to");
        int starLevels = Math.Max(ReadNumber("Hard stars up to"), crazyLevels);
        for (int level = 1; level <= starLevels; level++)
            Raise(SaveKeys.LevelStars + level, level <= crazyLevels ? 3 : 2);
        foreach (
            (string field, string key) in new[]
            {
                ("Ships", "SpaceShipDC"),
                ("Drones", SaveKeys.DroneOwned),
                ("Skins", SaveKeys.ShipSkinOwned),
            }
        )
        {
            foreach (string number in ReadList(field))
                Raise(key + number, 1);
        }

        void Raise(string key, int value) => record.SetEncoded(key, Math.Max(record.GetEncoded(key), value));
    }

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
        SendProgress(progressBeforeChange, () => progressBeforeChange = null);
    }

    void Finish(string message)
    {
        IsChangeRunning = false;
        AddStatus(message);
    }

    static void CallServer(HttpMethod method, string path, HttpContent? body, Action<byte[]?> onResponse) =>
        _ = Task.Run(async () =>
        {
            byte[]? response = await ServerLink
                .Send(
                    method,
                    path,
                    body,
                    [(ServerEndpoints.OwnerKeyHeader, OwnerProof.ProofFor(ServerLink.Address))],
                    Timeout
                )
                .ConfigureAwait(false);
            World.RunOnMainThread(() => onResponse(response));
        });
}
