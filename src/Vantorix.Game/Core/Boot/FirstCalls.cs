using System.Net.NetworkInformation;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Reading and writing data take longest the first time. The player's own come before the first picture, and messages at the
/// end of the first battle, which stood still for them. All are rehearsed beside the game, once. Nothing of it is kept.
/// </summary>
public static class FirstCalls
{
    static int hasBegun;

    /// <summary>While the window opens.</summary>
    public static void RehearseReading()
    {
        // They join lists of the main thread when they are first touched.
        foreach (Type type in (Type[])[typeof(MGEncryptedData), typeof(Audio), typeof(Animator)])
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        foreach (Action call in WhileWindowOpens)
            _ = Task.Run(() => Guard.Run(call));
    }

    static readonly Action[] WhileWindowOpens =
    [
        MGEncryptedData.RehearseReading,
        MGEncryptedData.RehearseWriting,
        static () => Assets.FreshData<LocalizationData>("Texts/English"),
        static () => NetworkInterface.GetIsNetworkAvailable(),
        static () => Audio.HasClip(""),
        Animator.Rehearse,
    ];

    /// <summary>Once the player's data are open.</summary>
    internal static void Rehearse()
    {
        if (MGEncryptedData.encData == null || Interlocked.Exchange(ref hasBegun, 1) != 0)
            return;
        _ = Task.Run(static () =>
        {
            Guard.Run(UpdateProfileBehaviour.RehearseWriting);
            Guard.Run(static () => JsonSerializer.Serialize(new Dictionary<string, BossWinLoss> { ["a"] = new() }));
        });
    }
}
