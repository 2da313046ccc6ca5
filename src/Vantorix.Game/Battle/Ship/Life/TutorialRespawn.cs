using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The ship cannot be lost in the first tutorial battle: it disappears for a second and returns where it was.
/// </summary>
public sealed class TutorialRespawn(PlayerShip ship)
{
    Vector2 position;

    /// <summary>Whether the ship has been destroyed and not returned yet.</summary>
    public bool IsPending { get; private set; }

    /// <summary>Destroys the ship for a moment.</summary>
    internal void Start()
    {
        IsPending = true;
        ship.PlayDeathExplosion(rewind: false);
        position = ship.Transform.Position;
        ship.GameObject.SetActive(false);
        bool isInSlowMotion = Math.Abs(Time.Speed - BattleTutorial.SlowMotionScale) < 1e-4f;
        // A second would last too long in the slow motion of a lesson.
        if (isInSlowMotion)
            Finish();
        else
            ship.CallLater(Finish, 1);
    }

    /// <summary>Brings the ship back.</summary>
    public void Finish()
    {
        IsPending = false;
        ship.Transform.Position = position;
        BattleManager.Instance.FlightPhase = FlightPhase.InPlay;
        ship.GameObject.SetActive(true);
        ship.SafeZone.Activate();
    }
}
