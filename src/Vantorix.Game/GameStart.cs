namespace Vantorix.Game;

/// <summary>The entry point of the game, called by the executable.</summary>
public static partial class GameStart
{
    const string FirstScene = "First";

    /// <summary>Command-line options for the game itself, such as "level", "ship" and "bot".</summary>
    public static IReadOnlyDictionary<string, string> Options { get; private set; } = new Dictionary<string, string>();

    /// <summary>Whether the task given on the command line has failed, which sets the exit code.</summary>
    public static bool HasFailed { get; set; }

    public static void Begin(string? scene, IReadOnlyDictionary<string, string> options)
    {
        Options = options;
        Register();
        if (scene != null && !Scenes.Exists(scene))
        {
            Log.Error($"There is no scene \"{scene}\"");
            HasFailed = true;
            World.Quit();
            return;
        }
        DevBattle? battle = scene == null ? DevBattle.From(options) : null;
        if (battle != null || scene is not (null or FirstScene))
        {
            MGEncryptedData.OpenWithoutBoot();
            GameServices.Start();
        }
        if (options.TryGetValue("gift", out string? link))
            GiftLink.Follow(link);
        if (options.ContainsKey("dev"))
            MGDebugHotkey.Open();
        if (battle == null && options.TryGetValue("bot", out string? skill))
            Scenes.Loaded += _ => StartBot(skill.Length > 0 ? BotSkill.Find(skill) : BotSkill.Perfect);
        if (battle != null)
        {
            battle.Begin();
            return;
        }
        MGBufferLite.Set_CanDie(!options.ContainsKey("immortal"));
        Scenes.Load(scene ?? FirstScene);
    }

    static void StartBot(BotSkill skill)
    {
        if (!GameManager.hasInstance)
            return;
        MGPlayerAI.Switch(true).skill = skill;
        new GameObject("BotRun").Add<BotRun>().isPartOfSession = true;
    }
}
