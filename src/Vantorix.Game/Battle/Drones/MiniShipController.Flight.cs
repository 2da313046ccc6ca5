using System.Numerics;

namespace Vantorix.Game;

/// <summary>A drone's arrival, its place beside the ship, and its departure.</summary>
public partial class MiniShipController
{
    /// <summary>Distance of the ship from the middle beyond which both drones fly on its inner side.</summary>
    const float Edge = 2.5f;

    const float AwayTime = 2;
    const float AwayHeight = 9;

    static readonly Vector2 Entry = new(0, -1.6f);

    /// <summary>Fraction of the remaining distance that the drone covers in each update.</summary>
    public float speedMove = 0.15f;

    bool isSound,
        isFly;

    void Arrive()
    {
        if (Player.instanceExists)
            Transform.Position = Player.Instance.Transform.Position + Entry;
        look.Arrive();
    }

    void Follow()
    {
        if (Place() is { } place)
            Transform.Position = Vector2.Lerp(Transform.Position, place.Position, speedMove);
    }

    Transform? Place()
    {
        Player ship = Player.Instance;
        if (posOrder == 0 || ship.minishipTargetLeft.Length < 2 || ship.minishipTargetRight.Length < 2)
            return null;
        float x = ship.Transform.Position.X;
        if (posOrder == Right)
            return x <= Edge ? ship.minishipTargetRight[0] : ship.minishipTargetLeft[Battle.miniLeft != 0 ? 1 : 0];
        return x >= -Edge ? ship.minishipTargetLeft[0] : ship.minishipTargetRight[Battle.miniRight != 0 ? 1 : 0];
    }

    void Leave()
    {
        look.ShowTimeLeft(0);
        if (!isSound)
            PlaySound(GAMESTATE.SOUND_MINI_FLY);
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
