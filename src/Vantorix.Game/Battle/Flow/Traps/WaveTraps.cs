using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends the traps of a wave, one after another, for as long as the wave lasts.</summary>
public sealed class WaveTraps : Component
{
    /// <summary>Seconds before the first trap, and between two traps.</summary>
    const float FirstDelay = 3;
    const float Between = 8;

    internal TrapType[] traps = [];

    internal void Begin()
    {
        GameManager.Instance.EnableTraps();
        StartRoutine(Follow());
    }

    IEnumerator Follow()
    {
        yield return Wait.Seconds(FirstDelay);
        foreach (TrapType trap in traps)
        {
            yield return Wait.Until(static () => GameManager.state == GameManager.State.Playing);
            TrapManager.instance?.SendWithWarning(trap, this);
            yield return Wait.Seconds(Between);
        }
    }
}
