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
        foreach (Type type in (Type[])[typeof(MGEncryptedData), typeof(Audio), typeof(Animator)])
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (Action call in StartupCalls)
            _ = Task.Run(() => Guard.Run(call));
    }

    static readonly Action[] StartupCalls =
    [
        MGEncryptedData.WarmUpDecryption,
        MGEncryptedData.WarmUpEncryption,
        static () => Assets.FreshData<LocalizationData>("Texts/English"),
        static () => NetworkInterface.GetIsNetworkAvailable(),
        static () => Audio.HasClip(""),
        Animator.WarmUp,
    ];

    /// <summary>Called once the player's data is open.</summary>
    internal static void RunWithData()
    {
        if (MGEncryptedData.encData == null || Interlocked.Exchange(ref hasBegun, 1) != 0)
            return;
        _ = Task.Run(static () =>
        {
            Guard.Run(UpdateProfileBehaviour.WarmUpSerializer);
            Guard.Run(static () => JsonSerializer.Serialize(new Dictionary<string, BossWinLoss> { ["a"] = new() }));
        });
    }
}
