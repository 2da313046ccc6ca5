namespace Vantorix.Game;

/// <summary>The entry point of the game, called by the executable.</summary>
public static partial class GameStart
{
    const string FirstScene = "Boot";

    /// <summary>Command-line options for the game itself, such as "level", "ship" and "bot".</summary>
    public static IReadOnlyDictionary<string, string> Options { get; private set; } = new Dictionary<string, string>();

    /// <summary>Whether the task given on the command line has failed, which sets the exit code.</summary>
    public static bool HasFailed { get; set; }

    /// <param name="scene">The scene to start with, or null for the normal start of the game.</param>
    public static void Begin(string? scene, IReadOnlyDictionary<string, string> options)
    {
        Options = options;
        RegisterAll();
        if (scene != null && !Scenes.Exists(scene))
        {
            Log.Error($"There is no scene \"{scene}\"");
            HasFailed = true;
            World.Quit();
            return;
        }
        DevBattle? battle = scene == null ? DevBattle.FromOptions(options) : null;
        // The first scene opens the saved data and starts the services. If it is skipped, this has to be done here.
        bool skipsFirstScene = battle != null || scene is not (null or FirstScene);
        if (skipsFirstScene)
        {
            SaveData.OpenWithoutBoot();
            GameServices.Start();
        }
        if (options.TryGetValue("gift", out string? link))
            GiftLink.StoreCode(link);
        if (options.ContainsKey("dev"))
            DevPanel.Open();
        if (battle != null)
        {
            // It has read the options for battles itself.
            battle.Start();
            return;
        }
        ApplyBattleOptions(options);
        Scenes.Load(scene ?? FirstScene);
    }

    /// <summary>Applies the options "bot" and "immortal" to all battles of this run.</summary>
    static void ApplyBattleOptions(IReadOnlyDictionary<string, string> options)
    {
        if (options.TryGetValue("bot", out string? skill))
            Scenes.Loaded += _ => StartBot(skill.Length > 0 ? BotSkill.FindByName(skill) : BotSkill.Perfect);
        DeathSwitch.SetCanDie(!options.ContainsKey("immortal"));
    }

    /// <summary>Lets the bot play if a battle has just been loaded.</summary>
    static void StartBot(BotSkill skill)
    {
        if (!BattleManager.HasInstance)
            return;
        PlayerBot.SetEnabled(true).Skill = skill;
        new GameObject("BotRun").Add<BotRun>().IsPartOfSession = true;
    }
}
