using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Writing data takes longest the first time, and comes at the end of the first battle, which stood still for it. It is
/// rehearsed beside the game, once, while that battle is young. Nothing of it is kept.
/// </summary>
static class FirstCalls
{
    static int hasBegun;

    /// <summary>Once the player's data are open.</summary>
    public static void Rehearse()
    {
        if (MGEncryptedData.encData == null || Interlocked.Exchange(ref hasBegun, 1) != 0)
            return;
        _ = Task.Run(static () =>
        {
            Guard.Run(MGEncryptedData.RehearseWriting);
            Guard.Run(UpdateProfileBehaviour.RehearseWriting);
            Guard.Run(static () => JsonSerializer.Serialize(new Dictionary<string, BossWinLoss> { ["a"] = new() }));
        });
    }
}
