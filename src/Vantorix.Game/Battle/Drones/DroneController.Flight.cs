using System.Numerics;

namespace Vantorix.Game;

/// <summary>A drone's arrival, its place beside the ship, and its departure.</summary>
public partial class DroneController
{
    /// <summary>
    /// If the ship is further from the middle of the field than this, both drones fly on its inner side.
    /// </summary>
    const float EdgeDistance = 2.5f;

    const float FlyAwaySeconds = 2;
    const float FlyAwayHeight = 9;

    static readonly Vector2 EntryOffset = new(0, -1.6f);

    /// <summary>Fraction of the remaining distance that the drone covers in each update.</summary>
    public float FollowFraction = 0.15f;

    bool hasPlayedLeaveSound;
    bool isFlyingAway;

    void Arrive()
    {
        if (PlayerShip.HasInstance)
            Transform.Position = PlayerShip.Instance.Transform.Position + EntryOffset;
        Look.Arrive();
    }

    void FollowShip()
    {
        if (FindPlaceBesideShip() is { } place)
            Transform.Position = Vector2.Lerp(Transform.Position, place.Position, FollowFraction);
    }

    /// <summary>
    /// Returns the drone's place beside the ship. If the ship is near the edge of the field, there is no room on its
    /// outer side. The drone from there moves to the inner side, and takes the second place if another drone has the
    /// first one.
    /// </summary>
    Transform? FindPlaceBesideShip()
    {
        PlayerShip ship = PlayerShip.Instance;
        Transform[] leftPlaces = ship.LeftDronePlaces;
        Transform[] rightPlaces = ship.RightDronePlaces;
        if (Side == NoSide || leftPlaces.Length < 2 || rightPlaces.Length < 2)
            return null;
        float x = ship.Transform.Position.X;
        if (Side == Right)
        {
            if (x <= EdgeDistance)
                return rightPlaces[0];
            return leftPlaces[Battle.Drones.IsLeftFree ? 0 : 1];
        }
        if (x >= -EdgeDistance)
            return leftPlaces[0];
        return rightPlaces[Battle.Drones.IsRightFree ? 0 : 1];
    }

    void Leave()
    {
        Look.ShowTimeLeft(0);
        if (!hasPlayedLeaveSound)
            SoundManager.Instance.PlayEffect(Sounds.DroneFlight, 0.5f);
        hasPlayedLeaveSound = true;
        if (Weapon.TryStartLastAttack())
            return;
        ImpactEffects.Spawn("PooledOrangeBurst", Transform.Position, oneShot: false);
        ImpactEffects.Spawn("VioletHit", Transform.Position);
        GameObject.SetActive(false);
    }

    /// <summary>Flies off the screen when the battle is over.</summary>
    void FlyAway()
    {
        if (isFlyingAway)
            return;
        isFlyingAway = true;
        Weapon.HoldFire();
        Transform.TweenY(FlyAwayHeight, FlyAwaySeconds).Ease(Ease.InQuad).OnComplete(() => GameObject.SetActive(false));
    }
}
