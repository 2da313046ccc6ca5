using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends the traps of a wave, one after another, for as long as the wave lasts.</summary>
public sealed class WaveTraps : Component
{
    /// <summary>Seconds before the first trap, and between two traps.</summary>
    const float FirstDelay = 3;
    const float Interval = 8;

    internal TrapType[] Traps = [];

    internal void Begin()
    {
        BattleManager.Instance.EnableTraps();
        StartRoutine(SendTraps());
    }

    IEnumerator SendTraps()
    {
        yield return Wait.Seconds(FirstDelay);
        foreach (TrapType trap in Traps)
        {
            yield return Wait.Until(static () => BattleManager.State == BattleManager.BattleState.Playing);
            TrapManager.Instance?.WarnAndSendUnlessAvoided(trap, this);
            yield return Wait.Seconds(Interval);
        }
    }
}
