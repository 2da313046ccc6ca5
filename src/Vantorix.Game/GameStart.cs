namespace Vantorix.Game;

/// <summary>Where the executable enters the game.</summary>
public static partial class GameStart
{
    const string FirstScene = "First";

    /// <summary>What the command line asks of the game itself: "level", "ship", "bot" and so on.</summary>
    public static IReadOnlyDictionary<string, string> Options { get; private set; } = new Dictionary<string, string>();

    /// <summary>What the process was asked to do came to nothing: its exit code tells.</summary>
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
            Scenes.Loaded += _ => LetBotFly(skill.Length > 0 ? BotSkill.Find(skill) : BotSkill.Perfect);
        if (battle != null)
        {
            battle.Begin();
            return;
        }
        MGBufferLite.Set_CanDie(!options.ContainsKey("immortal"));
        Scenes.Load(scene ?? FirstScene);
    }

    static void LetBotFly(BotSkill skill)
    {
        if (!GameManager.hasInstance)
            return;
        MGPlayerAI.Switch(true).skill = skill;
        new GameObject("BotRun").Add<BotRun>().goesOn = true;
    }
}
