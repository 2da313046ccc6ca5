using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lightning that jumps from enemy to enemy.</summary>
public partial class PlayerController
{
    /// <summary>Sparks on the ship when a chain starts.</summary>
    public ParticleSystem? ChainStartSparks;

    static bool IsTrial => PlayerShip.IsTrial;

    /// <summary>Fires lightning from a position. It jumps further at higher power levels.</summary>
    public void FireLightningChain(Vector2 position, float baseDamage)
    {
        const float DamagePerPowerLevel = 0.8f;
        float damage = Power.Level * DamagePerPowerLevel + baseDamage;
        if (IsTrial)
            damage *= 2;
        int jumps = Math.Clamp(Power.Level / 3, 1, 4) + 1;
        SpawnLightningChain("BullPlayer_Chain", position, damage, jumps)?.Shoot(position, null);
    }

    static ChainBullet? SpawnLightningChain(string template, Vector2 position, float damage, int jumps)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>(template, position);
        bullet.Initialise(BulletHitShape.Bolt, damage, 0);
        ChainBullet? chain = bullet.Get<ChainBullet>();
        if (chain != null)
            chain.MaxJumps = jumps;
        return chain;
    }
}
