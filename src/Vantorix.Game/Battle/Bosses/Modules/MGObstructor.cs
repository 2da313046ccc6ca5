namespace Vantorix.Game;

/// <summary>Armour that stops the ship's bullets and cannot be damaged.</summary>
public class MGObstructor : Component
{
    const int PiercingBulletType = 31;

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
        if (Get<Collider>() is { } shape)
            shape.Enabled = false;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (
            contact.Tag != "bull"
            || !destroyBull
            || !GameManager.isPlaying
            || contact.Object.Get<BulletController>() is not { } shot
        )
            return;
        if (boss)
            BattleEffects.Impact("EffBossHit", shot.Transform.Position + new Vector2(0, 1f / 3));
        if (shot.typeBull == PiercingBulletType || !shot.destroyedOnHit)
            return;
        if (shot.hitsBeforeDes > 1)
            shot.hitsBeforeDes--;
        else
            shot.Destroy();
    }
}
