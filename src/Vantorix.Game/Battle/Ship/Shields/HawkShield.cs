using System.Collections;

namespace Vantorix.Game;

/// <summary>The shield of the super wings Hawk and Bulwark.</summary>
public sealed class HawkShield(PlayerShip ship)
{
    const float DurationSeconds = 8;

    public GameObject? Effect;

    Routine? routine;

    internal void StartIfDown()
    {
        if (Effect is not { IsActiveSelf: true })
            Start();
    }

    /// <summary>Raises the shield for some seconds, or restarts it.</summary>
    public void Start()
    {
        ship.StopRoutine(routine);
        routine = ship.StartRoutine(KeepShieldUp());
    }

    IEnumerator KeepShieldUp()
    {
        Effect?.SetActive(true);
        ship.Protection.ExtendShield(DurationSeconds);
        yield return Wait.Seconds(DurationSeconds);
        End();
    }

    internal void End()
    {
        ship.StopRoutine(routine);
        Effect?.SetActive(false);
    }
}
