using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lightning that jumps from enemy to enemy.</summary>
public partial class PlayerController
{
    /// <summary>Sparks on the ship when a chain starts.</summary>
    public ParticleSystem? psEBomb_Fire;

    static bool IsTrialBattle => Player.isTrialBattle;

    public void FireChain(Vector2 posFire, float rot, float dmg)
    {
        float damage = (levelBull * 0.8f + dmg) * (IsTrialBattle ? 2 : 1);
        int jumps = Math.Clamp(levelBull / 3, 1, 4) + 1;
        SpawnChain("BullPlayer_Chain", posFire, damage, jumps)?.Shoot(posFire, null);
    }

    static MGChainBullet? SpawnChain(string template, Vector2 position, float damage, int jumps)
    {
        BulletController bullet = Pools.Spawn<BulletController>(template, position);
        bullet.setBull(BulletBox.Bolt, damage, 0);
        MGChainBullet? chain = bullet.Get<MGChainBullet>();
        if (chain != null)
            chain.maxJumps = jumps;
        return chain;
    }
}
