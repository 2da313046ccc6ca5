using System.Net.NetworkInformation;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Makes the first calls for reading and writing data in the background, because they take much longer than later ones.
/// They would otherwise delay the first frame and freeze the end of the first battle. All results are discarded.
/// </summary>
public static class Warmup
{
    static int hasBegun;

    /// <summary>Called while the window opens.</summary>
    public static void RunAtStart()
    {
        // These types register with the main thread when they are first used, so initialise them here.
        foreach (Type type in (Type[])[typeof(SaveData), typeof(Audio), typeof(Animator)])
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (Action call in CallsAtStart)
            _ = Task.Run(() => SafeCall.Run(call));
    }

    static readonly Action[] CallsAtStart =
    [
        SaveData.WarmUpDecryption,
        SaveData.WarmUpEncryption,
        static () => Assets.LoadCopy<LocalizationData>("Texts/English"),
        static () => NetworkInterface.GetIsNetworkAvailable(),
        static () => Audio.HasClip(""),
        Animator.Precompile,
    ];

    /// <summary>Called once the player's data is open.</summary>
    internal static void RunWithData()
    {
        if (SaveData.OpenStore == null || Interlocked.Exchange(ref hasBegun, 1) != 0)
            return;
        _ = Task.Run(static () =>
        {
            SafeCall.Run(ProfileChangeLog.WarmUpSerializer);
            SafeCall.Run(static () => JsonSerializer.Serialize(new Dictionary<string, BossWinLoss> { ["a"] = new() }));
        });
    }
}
