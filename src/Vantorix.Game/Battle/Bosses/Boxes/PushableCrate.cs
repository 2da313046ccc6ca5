using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A sinking crate that the player's bullets push up again. It fires when it comes near the bottom of the screen.
/// </summary>
public class PushableCrate : Enemy
{
    /// <summary>Height above the bottom of the screen at which the crate starts to charge its shot.</summary>
    public float ChargeHeight = 2;

    /// <summary>Height above the bottom of the screen at which the crate fires.</summary>
    public float FireHeight = 1;
    public SpriteRenderer SymbolRenderer = null!;
    public Transform Visual = null!;
    public BaseShot Shot = null!;
    public Collider HitCollider = null!;

    /// <summary>Shown before the crate fires.</summary>
    public GameObject ShotChargeEffect = null!;

    /// <summary>Shown before the row of the crate explodes.</summary>
    public GameObject ExplosionChargeEffect = null!;
    public ParticleSystem? PushEffect;
    public string ShotChargeSound = "warning";

    public int Column;
    public float FallSpeed = 0.5f;

    /// <summary>Seconds until the crate can be pushed again.</summary>
    public float PushCooldownLeft = -1;
    public float DamageSincePush;
    public bool IsShooting;

    SpriteRenderer[] renderers = [];
    bool isBehindBoss;

    /// <summary>Whether the crate's row is about to explode.</summary>
    public bool IsAboutToExplode => ExplosionChargeEffect.IsActiveSelf;

    static PushableCrateGame? MiniGame => PushableCrateGame.Instance;

    protected override void OnEnable()
    {
        base.OnEnable();
        IsShooting = false;
        HitCollider.Enabled = false;
        DamageSincePush = 0;
        PushCooldownLeft = -1;
        Visual.GameObject.SetActive(true);
        Visual.LocalPosition = Vector2.Zero;
        ShotChargeEffect.SetActive(false);
        ExplosionChargeEffect.SetActive(false);
        if (renderers.Length == 0)
            renderers = [.. Visual.GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)];
        SetBehindBoss(true);
        PushableCrateGame.Crates.Add(this);
        MiniGame?.AlignToPushSteps(this);
    }

    protected override void OnDisable()
    {
        PushableCrateGame.Crates.Remove(this);
        base.OnDisable();
    }

    protected override void Update()
    {
        base.Update();
        PushCooldownLeft -= Time.Delta;
        if (Health <= 0 || MiniGame is not { IsRowExploding: false } game)
            return;
        Transform.Position -= new Vector2(0, FallSpeed * Time.Delta);
        float y = Transform.Position.Y;
        float bottom = -Battlefield.HalfHeight;
        bool isTooHigh = y >= game.MaxPushableY + game.PushDistance;
        if (!IsShooting)
            HitCollider.Enabled = !isTooHigh;
        if (isTooHigh != isBehindBoss)
            SetBehindBoss(isTooHigh);
        if (y <= bottom + ChargeHeight && !IsShooting)
            StartRoutine(ChargeAndFire());
        bool isBelowScreen = y < bottom - 1;
        if (isBelowScreen)
            BattlePool.Despawn(Transform);
    }

    /// <summary>Charges the shot until the crate has sunk far enough. It then fires, and disappears.</summary>
    IEnumerator ChargeAndFire()
    {
        IsShooting = true;
        HitCollider.Enabled = false;
        ShotChargeEffect.SetActive(true);
        SoundManager.Instance.PlayEffect(ShotChargeSound, 0.5f, 0.2f);
        while (Transform.Position.Y > FireHeight - Battlefield.HalfHeight)
            yield return null;
        ShotChargeEffect.SetActive(false);
        Shot.FireShot();
        Visual.GameObject.SetActive(false);
    }

    /// <summary>Hits push the crate up, one step for a certain amount of damage.</summary>
    public override void RecordDamage(float damage, DamageType damageType)
    {
        base.RecordDamage(damage, damageType);
        DamageSincePush += damage;
        if (PushCooldownLeft > 0 || MiniGame is not { } game || DamageSincePush < game.DamagePerPush)
            return;
        DamageSincePush = 0;
        Push(game.PushDistance);
    }

    /// <summary>Pushes the crate up. If this completes a row, the row explodes.</summary>
    public void Push(float distance)
    {
        if (MiniGame is not { } game)
            return;
        PushCooldownLeft = game.PushCooldown;
        Transform.Position = Transform.Position with
        {
            Y = Math.Min(Transform.Position.Y + distance, game.MaxPushableY),
        };
        PushEffect?.Play();
        game.ExplodeRowIfComplete(this);
    }

    public void ExplodeAndDespawn()
    {
        Explosions.Play("Explosion", Transform.Position);
        BattlePool.Despawn(Transform);
    }

    /// <summary>
    /// Draws the crate behind the boss while it is too high to be pushed, and in front of it from then on.
    /// </summary>
    void SetBehindBoss(bool isOn)
    {
        isBehindBoss = isOn;
        foreach (SpriteRenderer renderer in renderers)
            renderer.SortingLayer = isOn ? "Far" : "Enemies";
    }

    /// <summary>Shows that the row of the crate is about to explode.</summary>
    public void ChargeExplosion()
    {
        HitCollider.Enabled = false;
        ExplosionChargeEffect.SetActive(true);
    }
}

/// <summary>
/// A reward token that flies to the ship. It is only an effect: the reward itself is credited at once.
/// </summary>
public class CrateRewardToken : Component
{
    /// <summary>Distance at which the token has reached the ship.</summary>
    const float ArrivalDistance = 0.15f;

    public SpriteRenderer IconRenderer = null!;
    public float MaxSpeed = 5;

    /// <summary>Seconds for which the token flies freely before it chases the ship.</summary>
    public float ChaseDelay = 1;
    public float GravityScale = 0.5f;
    public bool IsChasing;

    PhysicsBody body = null!;
    float currentSpeed;

    protected override void Wake() => body = Get<PhysicsBody>()!;

    protected override void OnEnable()
    {
        IsChasing = false;
        body.GravityScale = GravityScale;
        body.Velocity = Vector2.Zero;
        body.ApplyImpulse(new Vector2(GameRandom.Range(-2f, 2f), GameRandom.Range(2f, 4f)));
        CallLater(StartChasing, ChaseDelay);
    }

    protected override void OnDisable() => CancelCalls();

    void StartChasing()
    {
        IsChasing = true;
        currentSpeed = 0;
        body.GravityScale = 0;
        body.Velocity = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!IsChasing || TheShip.Transform is not { } ship)
            return;
        currentSpeed = Math.Min(MaxSpeed, currentSpeed + MaxSpeed * Time.Delta);
        Vector2 toShip = ship.Position - Transform.Position;
        float distance = toShip.Length();
        if (distance < ArrivalDistance)
            Pools.Despawn(GameObject);
        else
            Transform.Position += toShip / distance * Math.Min(distance, currentSpeed * Time.Delta);
    }
}
