using System.Collections;

namespace Vantorix.Game;

/// <summary>A block of ice around the ship, which can neither move nor fire until the ice is gone.</summary>
public sealed class IceBlock(PlayerShip ship)
{
    const float FreezeSeconds = 1.5f;

    public GameObject? Effect;

    Routine? routine;

    bool IsFrozen => Effect is { IsActiveSelf: true } || routine is { IsDone: false };

    /// <summary>Encases the ship in ice for a moment.</summary>
    public void Start()
    {
        ship.StopRoutine(routine);
        routine = ship.StartRoutine(KeepFrozen());
    }

    IEnumerator KeepFrozen()
    {
        ship.Controller.Stun.FreezeWeapon(FreezeSeconds);
        Effect?.SetActive(true);
        ship.Controller.Steering.CanMove = false;
        yield return Wait.Seconds(FreezeSeconds);
        End();
    }

    internal void End()
    {
        if (!IsFrozen)
            return;
        ship.Controller.Steering.CanMove = true;
        Effect?.SetActive(false);
    }
}
