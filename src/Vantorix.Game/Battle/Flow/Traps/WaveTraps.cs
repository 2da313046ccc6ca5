using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends the traps of a wave, one after another, for as long as the wave lasts.</summary>
public sealed class WaveTraps : Component
{
    const float SecondsBeforeFirstTrap = 3;
    const float SecondsBetweenTraps = 8;

    internal TrapType[] Traps = [];

    internal void Begin()
    {
        TrapManager.Enable();
        StartRoutine(SendTraps());
    }

    IEnumerator SendTraps()
    {
        yield return Wait.Seconds(SecondsBeforeFirstTrap);
        foreach (TrapType trap in Traps)
        {
            yield return Wait.Until(static () => BattleManager.State == BattleState.Playing);
            TrapManager.Instance?.TrySendWithWarning(trap, this);
            yield return Wait.Seconds(SecondsBetweenTraps);
        }
    }
}
