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
    public bool IsAboutToExplode { get; private set; }

    static PushableCrateGame? MiniGame => PushableCrateGame.Instance;

    protected override void OnEnable()
    {
        base.OnEnable();
        IsShooting = false;
        IsAboutToExplode = false;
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
        SetPushable(y < game.MaxPushableY + game.PushDistance);
        float bottom = -Battlefield.HalfHeight;
        if (y <= bottom + ChargeHeight && !IsShooting)
            StartRoutine(ChargeAndFire());
        bool isBelowScreen = y < bottom - 1;
        if (isBelowScreen)
            BattlePool.Despawn(Transform);
    }

    /// <summary>Crates come from behind the boss, and can be hit once they are low enough to be pushed.</summary>
    void SetPushable(bool isOn)
    {
        if (!IsShooting)
            HitCollider.Enabled = isOn;
        if (isBehindBoss == isOn)
            SetBehindBoss(!isOn);
    }

    void SetBehindBoss(bool isOn)
    {
        isBehindBoss = isOn;
        foreach (SpriteRenderer renderer in renderers)
            renderer.SortingLayer = isOn ? "Far" : "Enemies";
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

    /// <summary>Shows that the row of the crate is about to explode.</summary>
    public void ChargeExplosion()
    {
        IsAboutToExplode = true;
        HitCollider.Enabled = false;
        ExplosionChargeEffect.SetActive(true);
    }
}
