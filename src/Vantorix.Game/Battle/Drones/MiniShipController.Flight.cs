using System.Numerics;

namespace Vantorix.Game;

/// <summary>A drone's arrival, its place beside the ship, and its departure.</summary>
public partial class MiniShipController
{
    /// <summary>Distance of the ship from the middle beyond which both drones fly on its inner side.</summary>
    const float Edge = 2.5f;

    const float AwayTime = 2;
    const float AwayHeight = 9;

    static readonly Vector2 EntryOffset = new(0, -1.6f);

    /// <summary>Fraction of the remaining distance that the drone covers in each update.</summary>
    public float speedMove = 0.15f;

    bool isSound;
    bool isFly;

    void Arrive()
    {
        if (Player.instanceExists)
            Transform.Position = Player.Instance.Transform.Position + EntryOffset;
        look.Arrive();
    }

    void Follow()
    {
        if (Place() is { } place)
            Transform.Position = Vector2.Lerp(Transform.Position, place.Position, speedMove);
    }

    /// <summary>
    /// Returns the drone's place beside the ship. When the ship is at the drone's edge of the field, that is a place on
    /// the other side: the second one if another drone has the first.
    /// </summary>
    Transform? Place()
    {
        Player ship = Player.Instance;
        Transform[] leftPlaces = ship.minishipTargetLeft;
        Transform[] rightPlaces = ship.minishipTargetRight;
        if (posOrder == 0 || leftPlaces.Length < 2 || rightPlaces.Length < 2)
            return null;
        float x = ship.Transform.Position.X;
        if (posOrder == Right)
        {
            if (x <= Edge)
                return rightPlaces[0];
            return leftPlaces[Battle.miniLeft == 0 ? 0 : 1];
        }
        if (x >= -Edge)
            return leftPlaces[0];
        return rightPlaces[Battle.miniRight == 0 ? 0 : 1];
    }

    void Leave()
    {
        look.ShowTimeLeft(0);
        if (!isSound)
            PlaySound(Sounds.SOUND_MINI_FLY);
        isSound = true;
        if (typeMiniShip == SelfDestructor && !GameManager.IsDecided)
        {
            FlyToExplode();
            return;
        }
        BulletController.SpawnImpact("EffHitBull10", Transform.Position, 0, ImpactType.BulletImpact, oneShot: false);
        BulletController.SpawnImpact("EffHitBull7", Transform.Position, 0, ImpactType.BulletImpact, oneShot: true);
        GameObject.SetActive(false);
    }

    /// <summary>Flies off the screen when the battle is over.</summary>
    void FlyAway()
    {
        if (isFly)
            return;
        isFly = true;
        HoldFire();
        Transform.TweenY(AwayHeight, AwayTime).Ease(Ease.InQuad).OnComplete(() => GameObject.SetActive(false));
    }

    static void PlaySound(string sound, float volume = shotVolume) => SoundManager.instance.PlaySoundFx(sound, volume);
}
