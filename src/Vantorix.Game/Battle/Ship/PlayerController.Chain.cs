using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lightning that jumps from enemy to enemy.</summary>
public partial class PlayerController
{
    public ParticleSystem? psEBomb_Fire;

    public void FireChain(Vector2 posFire, float rot, float dmg)
    {
        bool isTrial = GameManager.levelScene == 0 && GameManager.Instance.isCampaign;
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer_Chain", posFire, rot);
        bullet.setBull(0, 8, (levelBull * 0.8f + dmg) * (isTrial ? 2 : 1), 0, null, 0, 0);
        if (bullet.Get<MGChainBullet>() is not { } chain)
            return;
        chain.maxJumps = Math.Clamp(levelBull / 3, 1, 4) + 1;
        chain.Shoot(posFire, null);
        psEBomb_Fire?.Play();
    }
}
