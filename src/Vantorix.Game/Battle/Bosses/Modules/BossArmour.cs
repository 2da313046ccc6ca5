/*
 * Uses up player bullets that touch it without passing any damage on, provided that the rules of
 * the current battle mode include armour.
 */
namespace Vantorix.Game;

/// <summary>Armour that stops the ship's bullets and cannot be damaged.</summary>
public class BossArmour : Component
{
    bool shouldStopBullets = true;

    protected override void OnEnable()
    {
        if (BattleMode.Current.BossRules.HaveArmour)
            return;
        // Without armour the collider is disabled too, so that it does not get in the way.
        shouldStopBullets = false;
        if (Get<Collider>() is { } collider)
            collider.Enabled = false;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (
            contact.Tag != ContactTags.PlayerShot
            || !shouldStopBullets
            || !BattleManager.IsPlaying
            || contact.Object.Get<PlayerBullet>() is not { } bullet
        )
            return;
        BattleEffects.PlayImpact("BossHit", bullet.Transform.Position + new Vector2(0, 1f / 3));
        // These bullets show the impact but lose no hit.
        if (bullet.BulletType == PlayerBulletType.Ship9Fireball || !bullet.ShouldEndOnHit)
            return;
        // A bullet with 3 hits left drops to 2, then 1, and the third contact calls
        // SurviveHitOrEnd.
        if (bullet.HitsLeft > 1)
            bullet.HitsLeft--;
        else
            bullet.SurviveHitOrEnd();
    }
}
