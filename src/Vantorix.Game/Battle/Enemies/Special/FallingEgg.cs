namespace Vantorix.Game;

/// <summary>A falling egg, which hatches when it is shot open.</summary>
public partial class FallingEgg : Component, IHitReceiver
{
    /// <summary>Height below which the egg has left the field.</summary>
    const float Bottom = -7;

    public string HatchTemplate = "";
    public float Speed;
    public float FullHealth;
    public int ScoreForHatching;

    /// <summary>Position at which the egg starts to fall. Restored each time, because the object is reused.</summary>
    Vector2 startPosition;

    float healthLeft;

    protected override void Wake() => startPosition = Transform.LocalPosition;

    protected override void OnEnable()
    {
        Transform.LocalPosition = startPosition;
        healthLeft = FullHealth;
    }

    protected override void Update()
    {
        Transform.Position -= Transform.Up * (Speed * Time.Delta);
        if (Transform.Position.Y <= Bottom)
            GameObject.SetActive(false);
    }

    protected override void OnContactBegin(Contact contact) => OnHitBy(contact.Object);

    public void OnHitBy(GameObject other)
    {
        if (other.Tag != ContactTags.PlayerShot || healthLeft <= 0 || other.Get<PlayerBullet>() is not { } shot)
            return;
        TakeDamage(shot.Damage);
        shot.SurviveHitOrEnd();
    }

    /// <summary>Damages the egg, also by beams and blasts. It takes no damage before it is on the screen.</summary>
    public void TakeDamage(float damage)
    {
        if (healthLeft <= 0 || !Battlefield.Contains(Transform.Position))
            return;
        healthLeft -= damage;
        if (healthLeft > 0)
            return;
        BattleScreen.Instance?.Score?.AddPoints(ScoreForHatching);
        Explosions.Play("BossHit", Transform.Position, scale: 1.5f);
        Pools.Spawn(HatchTemplate, Transform.Position);
        GameObject.SetActive(false);
    }
}
