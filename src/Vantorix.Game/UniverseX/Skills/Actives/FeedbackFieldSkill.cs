namespace Vantorix.Game;

/// <summary>A shield that counts the bullets it absorbs. After it has broken, it fires two back for each.</summary>
sealed class FeedbackFieldSkill : ActiveSkill
{
    /// <summary>A smaller shield would absorb hardly any bullets, because the player dodges them.</summary>
    const float Size = 2.4f;
    const float WarnSeconds = 2.1f;
    const int ShotsPerBullet = 2;

    SkillSteps? life;
    SkillShot? shield;
    SpriteRenderer? picture;
    int hitNum;
    float untilNext;

    public override int Id => 6;

    int HitLimit => SkillLevel < MAX_LEVEL ? 40 : 120;

    protected override void OnLevel()
    {
        life ??= new SkillSteps();
        life.Clear();
        life.At(Data.ExistTime, Warn).At(Data.ExistTime + WarnSeconds, Break);
    }

    protected override void Activate()
    {
        shield?.End();
        shield = Place("UniverseX/Shots/FeedbackShield", ShipPosition, size: Size);
        picture = shield.GetInChildren<SpriteRenderer>();
        picture!.Color = Color.Hex("#4FC3FF");
        Player.Instance.SetInvul(Data.ExistTime + WarnSeconds);
        life!.Run();
        Play("shield-on");
    }

    void Warn() => picture!.TweenColor(Color.Hex("#FF4A3A"), WarnSeconds - 0.1f);

    void Break()
    {
        shield!.End();
        shield = null;
        BulletController.SpawnImpact("ShieldBreak", ShipPosition, 0, ImpactType.BulletImpact, true, Size);
        Play("shield-off");
    }

    public override void OnBullet(SkillShot shot, IDealDamageable bullet)
    {
        if (hitNum < HitLimit)
            hitNum += ShotsPerBullet;
    }

    protected override void Update()
    {
        if (shield != null)
        {
            shield.Transform.Position = ShipPosition;
            return;
        }
        if (hitNum <= 0 || (untilNext -= Time.Delta) > 0)
            return;
        untilNext = Data.DamagingInterval;
        hitNum--;
        Bullet(
            ShipPosition + Vector2.UnitY,
            Rng.Range(-10, 10),
            SkillLevel == MAX_LEVEL ? BulletController.UNIVERSEX_PENETRATE : BulletController.BULLET_DEFAULT
        );
    }

    public override void Stop()
    {
        base.Stop();
        life?.Stop();
        shield?.End();
        shield = null;
        hitNum = 0;
    }
}
