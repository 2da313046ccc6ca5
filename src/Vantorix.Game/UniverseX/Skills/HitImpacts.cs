namespace Vantorix.Game;

/// <summary>Visual effects of hits by skills.</summary>
static class HitImpacts
{
    public static void Show(IDamageable.HitImpactType type, Vector2 at, float scale)
    {
        switch (type)
        {
            case IDamageable.HitImpactType.Laser:
                PlayerBullet.SpawnImpact("EffHitBull8", at, 0, ImpactType.BulletImpact, true);
                break;
            case IDamageable.HitImpactType.ExplodeSpecial:
                PlayerBullet.SpawnImpact("ExplosionSpecial", at, 0, ImpactType.BulletImpact, true, scale);
                break;
            case IDamageable.HitImpactType.Penetrate:
                PlayerBullet.SpawnImpact("EffHitBull8Skin1", at, 0, ImpactType.BulletImpact, false);
                break;
            case IDamageable.HitImpactType.Slash:
                PlayerBullet.SpawnImpact("SlashHit", at, 0, ImpactType.BulletImpact, true);
                break;
            case IDamageable.HitImpactType.Toxic:
                PlayerBullet.SpawnImpact("ToxicHit", at, 0, ImpactType.BulletImpact, true);
                break;
        }
    }
}
