using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>A campaign battle as configured by a developer, on the command line or on the start screen.</summary>
public sealed record DevBattle
{
    const string StoreKey = "DevBattle";

    public int Level { get; init; } = 1;

    /// <summary>1 is normal, 2 hard, 3 crazy.</summary>
    [JsonIgnore]
    public int Difficulty { get; init; } = Difficulties.Normal;

    /// <summary>The difficulty as it is stored: 0 is normal, 1 hard, 2 crazy.</summary>
    [JsonPropertyName("Difficulty")]
    public int StoredDifficulty
    {
        get => Difficulties.ToStored(Difficulty);
        init => Difficulty = Difficulties.FromStored(value);
    }

    /// <summary>Number of the ship, from 1. 0 leaves it to the game.</summary>
    public int Ship { get; init; }

    /// <summary>Power level at the start, from 1. 0 leaves it to the game.</summary>
    public int Power { get; init; }

    /// <summary>Number of the skin, from 1. 0 keeps the current one.</summary>
    public int Skin { get; init; }

    /// <summary>First wave, from 1. A number beyond the last wave starts with the last one.</summary>
    public int Wave { get; init; } = 1;

    /// <summary>Number of a drone that is always present, from 1. 0 leaves drones to chance.</summary>
    public int Drone { get; init; }

    /// <summary>Names of the expert items that the first ship carries.</summary>
    [JsonPropertyName("Expert")]
    public string ExpertItems { get; init; } = "";

    [JsonPropertyName("Bot")]
    public bool HasBot { get; init; }

    [JsonPropertyName("BotSkill")]
    public string BotSkillName { get; init; } = BotSkill.Perfect.Name;

    [JsonPropertyName("Immortal")]
    public bool IsImmortal { get; init; }

    /// <summary>Updates per rendered frame.</summary>
    public int Speed { get; init; } = 1;

    /// <summary>The battle that was started last. Null in a player's game.</summary>
    public static DevBattle? Current { get; private set; }

    /// <summary>Updates per rendered frame at present. Menus run at normal speed.</summary>
    public static int UpdatesPerFrame => Current is { } battle && BattleManager.HasInstance ? battle.Speed : 1;

    /// <summary>The battle last selected on the start screen.</summary>
    public static DevBattle Stored
    {
        get =>
            SaveData.GetString(StoreKey) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<DevBattle>(text)!
                : new DevBattle();
        set => SaveData.SetString(StoreKey, JsonSerializer.Serialize(value));
    }

    static DevBattle() => World.OnReset(static () => Current = null);

    /// <summary>Reads the command line options. Returns null if they contain no level.</summary>
    public static DevBattle? FromOptions(IReadOnlyDictionary<string, string> options)
    {
        if (!options.ContainsKey("level"))
            return null;
        string skill = options.GetValueOrDefault("bot", "");
        if (skill == "")
            skill = BotSkill.Perfect.Name;
        return new DevBattle
        {
            Level = ParseNumber(options, "level", 1, GameNumbers.CampaignLevelCount),
            Difficulty = ParseNumber(options, "difficulty", Difficulties.Normal, Difficulties.Count),
            Ship = ParseNumber(options, "ship", 0, GameNumbers.ShipCount),
            Power = ParseNumber(options, "power", 0, WeaponPower.MaxLevel + 1),
            Wave = ParseNumber(options, "wave", 1, int.MaxValue),
            Drone = ParseNumber(options, "drone", 0, GameNumbers.DroneCount),
            ExpertItems = options.GetValueOrDefault("expert", ""),
            HasBot = options.ContainsKey("bot"),
            BotSkillName = BotSkill.FindByName(skill).Name,
            IsImmortal = options.ContainsKey("immortal"),
        };
    }

    static int ParseNumber(IReadOnlyDictionary<string, string> options, string name, int min, int max)
    {
        if (!options.TryGetValue(name, out string? text))
            return min;
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            throw new ArgumentException($"--{name} needs a number, not \"{text}\"");
        if (number < min || number > max)
            throw new ArgumentException($"--{name} must be between {min} and {max}, not {number}");
        return number;
    }

    /// <summary>Loads the battle. The ship's settings also apply when it is replayed.</summary>
    public void Start()
    {
        Current = this;
        DeathSwitch.SetCanDie(!IsImmortal);
        // The developers' panel applies its own switch to each new ship.
        if (DevPanel.Instance.Exists())
            SaveData.SetInt(ShipTools.CanDieKey, IsImmortal ? 0 : 1);
        CurrentBattle.Level = Level;
        CurrentBattle.CampaignDifficulty = Difficulty;
        if (!GameObject.FindFirst<DevBattleKeeper>().Exists())
            new GameObject("DevBattle").Add<DevBattleKeeper>();
        Scenes.Load("Campaign");
    }
}

/// <summary>Applies the settings to each new ship of the battle.</summary>
[Priority(-10)]
sealed class DevBattleKeeper : Component
{
    PlayerShip? configuredShip;

    protected override void Wake() => GameObject.KeepAcrossScenes();

    protected override void Update()
    {
        if (DevBattle.Current is not { } battle || !PlayerShip.HasInstance)
            return;
        if (battle.Drone > 0)
            KeepDrone(battle.Drone);
        if (PlayerShip.Instance != configuredShip)
            ApplySettings(battle);
    }

    static void KeepDrone(int drone)
    {
        PlayerShip ship = PlayerShip.Instance;
        if (BattleManager.IsPlaying && !ship.IsDead && ship.FindDrone(drone) is { IsActive: false })
            DronePickup.AddDroneBesideShip(drone);
    }

    void ApplySettings(DevBattle battle)
    {
        configuredShip = PlayerShip.Instance;
        if (BattleManager.Instance.Mode.CampaignLevel != battle.Level)
            return;
        SetUpShip(battle);
        if (battle.ExpertItems != "")
            ExpertTools.Equip(battle.ExpertItems);
        if (!battle.HasBot)
            return;
        PlayerBot.SetEnabled(true).Skill = BotSkill.FindByName(battle.BotSkillName);
        new GameObject("BotRun").Add<BotRun>();
    }

    static void SetUpShip(DevBattle battle)
    {
        PlayerController ship = PlayerController.Instance;
        if (battle.Skin > 0)
        {
            int shipNumber = battle.Ship > 0 ? battle.Ship : ship.CurrentShip;
            BattleSkins.SetSkin(shipNumber, battle.Skin - 1);
        }
        if (battle.Ship > 0)
            PlayerShip.Instance.ChangeShipAndLimitPower(battle.Ship);
        if (battle.Power > 0)
            ship.Power.Level = ship.Power.CollectedLevel = battle.Power - 1;
        PowerDisplay.Refresh();
    }
}
