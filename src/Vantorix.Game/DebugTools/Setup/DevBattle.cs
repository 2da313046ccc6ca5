using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>A campaign battle as configured by a developer, on the command line or on the start screen.</summary>
public sealed record DevBattle
{
    const string StoreKey = "DevBattle";

    public int Level { get; init; } = 1;

    /// <summary>0 is normal, 1 hard, 2 crazy.</summary>
    public int Difficulty { get; init; }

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
    public string Expert { get; init; } = "";

    public bool Bot { get; init; }

    /// <summary>The name of the bot's <see cref="BotSkill"/>.</summary>
    public string BotSkill { get; init; } = Game.BotSkill.Perfect.Name;

    public bool Immortal { get; init; }

    /// <summary>Updates per rendered frame.</summary>
    public int Speed { get; init; } = 1;

    /// <summary>The battle that was started last. Null in a player's game.</summary>
    public static DevBattle? Current { get; private set; }

    /// <summary>Updates per rendered frame at present. Menus run at normal speed.</summary>
    public static int UpdatesPerFrame => Current is { } battle && GameManager.hasInstance ? battle.Speed : 1;

    /// <summary>The battle last selected on the start screen.</summary>
    public static DevBattle Stored
    {
        get =>
            MGEncryptedData.GetString(StoreKey) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<DevBattle>(text)!
                : new DevBattle();
        set => MGEncryptedData.SetString(StoreKey, JsonSerializer.Serialize(value));
    }

    static DevBattle() => World.OnReset(static () => Current = null);

    /// <summary>Reads the command line options. Returns null if they contain no level.</summary>
    public static DevBattle? From(IReadOnlyDictionary<string, string> options)
    {
        if (!options.ContainsKey("level"))
            return null;
        string skill = options.GetValueOrDefault("bot", "");
        if (skill == "")
            skill = Game.BotSkill.Perfect.Name;
        return new DevBattle
        {
            Level = ParseNumber(options, "level", 1, GameNumbers.MAX_LEVEL),
            Difficulty = ParseNumber(options, "difficulty", 0, 2),
            Ship = ParseNumber(options, "ship", 0, GameNumbers.MAX_SHIP),
            Power = ParseNumber(options, "power", 0, PlayerController.MaxPower + 1),
            Wave = ParseNumber(options, "wave", 1, int.MaxValue),
            Drone = ParseNumber(options, "drone", 0, GameNumbers.MAX_DRONE),
            Expert = options.GetValueOrDefault("expert", ""),
            Bot = options.ContainsKey("bot"),
            BotSkill = Game.BotSkill.Find(skill).Name,
            Immortal = options.ContainsKey("immortal"),
        };
    }

    static int ParseNumber(IReadOnlyDictionary<string, string> options, string name, int min, int max)
    {
        if (!options.TryGetValue(name, out string? text))
            return min;
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            throw new ArgumentException($"--{name} needs a number, not \"{text}\"");
        return number >= min && number <= max
            ? number
            : throw new ArgumentException($"--{name} must be between {min} and {max}, not {number}");
    }

    /// <summary>Loads the battle. The ship's settings also apply when it is replayed.</summary>
    public void Begin()
    {
        Current = this;
        MGBufferLite.Set_CanDie(!Immortal);
        if (MGDebugHotkey.instance.IsAlive())
            MGEncryptedData.SetInt(MGDebugHotkey.CanDieKey, Immortal ? 0 : 1);
        GameManager.levelScene = Level;
        GameManager.difficultLevelCampaign = Difficulty;
        if (!GameObject.FindFirst<DevBattleKeeper>().IsAlive())
            new GameObject("DevBattle").Add<DevBattleKeeper>();
        Scenes.Load("Level");
    }
}

/// <summary>Applies the settings to each new ship of the battle.</summary>
[Priority(-10)]
sealed class DevBattleKeeper : Component
{
    Player? configuredShip;

    protected override void Wake() => GameObject.Persist();

    protected override void Update()
    {
        if (DevBattle.Current is not { } battle || !Player.instanceExists)
            return;
        if (
            battle.Drone > 0
            && GameManager.isPlaying
            && Player.Instance is { isDead: false } ship
            && !ship.miniShip[battle.Drone - 1].Active
        )
            BonusMiniController.ShowDrone(battle.Drone - 1);
        if (Player.Instance != configuredShip)
            ApplySettings(battle);
    }

    void ApplySettings(DevBattle battle)
    {
        configuredShip = Player.Instance;
        if (!GameManager.Instance.isCampaign || GameManager.levelScene != battle.Level)
            return;
        PlayerController ship = PlayerController.Instance;
        if (battle.Skin > 0)
            ItemManager.SkinOf(battle.Ship > 0 ? battle.Ship : ship.typeBull + 1) = battle.Skin - 1;
        if (battle.Ship > 0)
        {
            ship.UpdateLevelBull(battle.Ship - 1);
            configuredShip.ChangePlayer(battle.Ship - 1);
        }
        if (battle.Power > 0)
            ship.levelBull = ship.levelBulletSave = battle.Power - 1;
        PlayerController.RefreshPowerDisplay();
        if (battle.Expert != "")
            MGDebugHotkey.EquipExperts(battle.Expert);
        if (!battle.Bot)
            return;
        MGPlayerAI.Switch(true).skill = Game.BotSkill.Find(battle.BotSkill);
        new GameObject("BotRun").Add<BotRun>();
    }
}
