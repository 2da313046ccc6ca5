namespace Vantorix.Game;

/// <summary>Visual effects of hits by skills.</summary>
static class HitImpacts
{
    public static void Show(IDamageable.HitImpactType type, Vector2 at, float scale)
    {
        switch (type)
        {
            case IDamageable.HitImpactType.Laser:
                BulletController.SpawnImpact("EffHitBull8", at, 0, ImpactType.BulletImpact, true);
                break;
            case IDamageable.HitImpactType.ExplodeSpecial:
                BulletController.SpawnImpact("ExplosionSpecial", at, 0, ImpactType.BulletImpact, true, scale);
                break;
            case IDamageable.HitImpactType.Penetrate:
                BulletController.SpawnImpact("EffHitBull8Skin1", at, 0, ImpactType.BulletImpact, false);
                break;
            case IDamageable.HitImpactType.Slash:
                BulletController.SpawnImpact("SlashHit", at, 0, ImpactType.BulletImpact, true);
                break;
            case IDamageable.HitImpactType.Toxic:
                BulletController.SpawnImpact("ToxicHit", at, 0, ImpactType.BulletImpact, true);
                break;
        }
    }
}
