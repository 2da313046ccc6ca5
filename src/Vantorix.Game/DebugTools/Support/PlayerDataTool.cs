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
    const int LastSkin = 3;

    const string HardStarsField = "Hard stars up to";
    const string CrazyStarsField = "Crazy stars up to";

    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);
    static readonly DevForm Form = new(width: 660, rowHeight: 42, fontSize: 20);

    /// <summary>Keys of the cards that raise talents.</summary>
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
                    [
                        CreateField("Id"),
                        DevControl.CreateButtons(("Change", AskToChange), ("Undo the last change", Undo)),
                    ]
                ),
                new(
                    "Grant",
                    [
                        CreateField("Gold"),
                        CreateField("Crystals"),
                        CreateField("Level"),
                        CreateField(HardStarsField),
                        CreateField(CrazyStarsField),
                        CreateField("VIP"),
                        CreateField("Ships"),
                        CreateField("Drones"),
                        CreateField("Skins"),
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

    DevControl CreateField(string name) =>
        DevControl.CreateTextField(name, () => this[name], text => this[name] = text);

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
        if (ValidateForm())
            ConfirmPopup.Instance.Show(
                $"Change the progress of {Text.Escape(this["Id"])}?",
                ChangeProgress,
                static () => { }
            );
    }

    bool ValidateForm()
    {
        if (IsChangeRunning)
            return false;
        string? error = this["Id"] == "" ? "Id: a player is needed" : FindFormError();
        if (error == null)
            return true;
        AddStatus(error);
        return false;
    }

    public void ChangeProgress()
    {
        if (!ValidateForm())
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
            bool isNumberField = name is not ("Id" or "Ships" or "Drones" or "Skins");
            if (isNumberField && text != "" && !IsNumber(text))
                return $"{name}: {text} is not a number";
        }

        bool isLevelTooHigh = ReadNumber("Level") > GameNumbers.CampaignLevelCount;
        if (isLevelTooHigh)
            return $"Level: {GameNumbers.CampaignLevelCount} is the last one";
        int lastStarLevel = Math.Max(ReadNumber(HardStarsField), ReadNumber(CrazyStarsField));
        bool areStarsTooHigh = lastStarLevel > GameNumbers.CampaignLevelCount;
        if (areStarsTooHigh)
            return $"Stars: {GameNumbers.CampaignLevelCount} is the last level";
        bool isVipLevelWrong = this["VIP"] != "" && ReadNumber("VIP") is < 1 or > MaxVipLevel;
        if (isVipLevelWrong)
            return $"VIP: {this["VIP"]} is not a level from 1 to {MaxVipLevel}";

        string? wrongShip = Array.Find(ReadList("Ships"), static ship => !IsWithin(ship, LastShip));
        if (wrongShip != null)
            return $"Ships: {wrongShip} is not a ship from 1 to {LastShip}";
        string? wrongDrone = Array.Find(ReadList("Drones"), static drone => !IsWithin(drone, GameNumbers.DroneCount));
        if (wrongDrone != null)
            return $"Drones: {wrongDrone} is not a drone from 1 to {GameNumbers.DroneCount}";
        string? wrongSkin = Array.Find(ReadList("Skins"), static skin => !IsSkin(skin));
        if (wrongSkin != null)
            return $"Skins: {wrongSkin} is not a skin";
        return null;
    }

    static bool IsNumber(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _);

    /// <summary>Returns whether the text is the number of a ship followed by the digit of one of its skins.</summary>
    static bool IsSkin(string text)
    {
        if (text.Length < 2)
            return false;
        string ship = text[..^1];
        string skin = text[^1..];
        return IsWithin(ship, LastShip) && IsWithin(skin, LastSkin);
    }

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
        progressBeforeChange = hasProgress ? CopyForUndo(saved) : null;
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
    /// Applies the fields that are filled in. A talent of 0 is ignored. Ships, drones, skins, stars and talents are
    /// only ever added or raised.
    /// </summary>
    public void ApplyForm(PlayerProgress record)
    {
        SetNumber("Gold", SaveKeys.Gold);
        SetNumber("Crystals", SaveKeys.Crystals);
        SetNumber("Level", SaveKeys.CampaignLevel);
        SetNumber("VIP", SaveKeys.VipLevel);
        foreach (string card in CardKeys.Where(card => ReadNumber(card) != 0))
            SetNumber(card, card);
        if (this["VIP"] != "")
            record.SetProtected(SaveKeys.VipPoints, VipStatus.GetPointsForLevel(ReadNumber("VIP")));

        foreach (string card in CardKeys.Where(card => ReadNumber(card) > 0))
        {
            (TalentId talent, int talentLevel) = TalentLevels.GetCardTalent(card, ReadNumber(card));
            Raise(SaveKeys.TalentLevel + StoredNames.Get(talent), talentLevel);
        }

        const int HardStars = 2;
        const int CrazyStars = 3;
        int crazyLevels = ReadNumber(CrazyStarsField);
        int starLevels = Math.Max(ReadNumber(HardStarsField), crazyLevels);
        for (int level = 1; level <= starLevels; level++)
            Raise(SaveKeys.LevelStars + level, level <= crazyLevels ? CrazyStars : HardStars);

        AddOwned("Ships", "SpaceShipDC");
        AddOwned("Drones", SaveKeys.DroneOwned);
        AddOwned("Skins", SaveKeys.ShipSkinOwned);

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

        void Raise(string key, int value) => record.SetProtected(key, Math.Max(record.GetProtected(key), value));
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
                    [(ServerEndpoints.OperatorKeyHeader, OperatorProof.GetProof(ServerLink.Address))],
                    Timeout
                )
                .ConfigureAwait(false);
            World.RunOnMainThread(() => onResponse(response));
        });
}
