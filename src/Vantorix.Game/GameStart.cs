namespace Vantorix.Game;

/// <summary>Where the executable enters the game.</summary>
public static partial class GameStart
{
    const string FirstScene = "First";

    /// <summary>What the command line asks of the game itself: "level", "ship", "bot" and so on.</summary>
    public static IReadOnlyDictionary<string, string> Options { get; private set; } = new Dictionary<string, string>();

    public static void Begin(string? scene, IReadOnlyDictionary<string, string> options)
    {
        Options = options;
        Register();
        scene ??= BattleOptions.Take(options);
        if (scene is not (null or FirstScene))
        {
            MGEncryptedData.OpenWithoutBoot();
            GameServices.Start();
        }
        Scenes.Load(scene ?? FirstScene);
    }
}
