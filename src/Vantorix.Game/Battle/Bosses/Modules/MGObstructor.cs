/*
 * Takes one hit from bullets that touch it, and destroys those on their last one, until SwitchOff
 * ends this; in a boss rush, that happens on enabling.
 */
namespace Vantorix.Game;

/// <summary>Armour that stops the ship's bullets and cannot be damaged.</summary>
public class MGObstructor : Component
{
    /// <summary>Whether hits show an impact effect.</summary>
    public bool boss = true;
    public bool destroyBull = true;

    protected override void OnEnable()
    {
        if (GameManager.Instance is { bossRush: true })
            SwitchOff();
    }

    public void SwitchOff()
    {
        destroyBull = false;
        if (Get<Collider>() is { } collider)
            collider.Enabled = false;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (
            contact.Tag != "bull"
            || !destroyBull
            || !GameManager.isPlaying
            || contact.Object.Get<BulletController>() is not { } bullet
        )
            return;
        if (boss)
            BattleEffects.Impact("EffBossHit", bullet.Transform.Position + new Vector2(0, 1f / 3));
        // These bullets fly on and lose no hit, although the impact effect above can still show.
        if (bullet.typeBull == BulletController.NIGHT_MARE || !bullet.destroyedOnHit)
            return;
        // A bullet with 3 hits goes down to 2, then 1, and is destroyed by the third contact.
        if (bullet.hitsBeforeDes > 1)
            bullet.hitsBeforeDes--;
        else
            bullet.Destroy();
    }
}
