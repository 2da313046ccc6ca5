using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A sinking box that the player's bullets push up again. It fires when it comes near the bottom of the screen.
/// </summary>
public class MGPushableBox : Enemy
{
    /// <summary>
    /// Heights above the bottom of the screen at which the box starts to charge its shot, and at which it fires.
    /// </summary>
    public float shotChargeY = 2;
    public float shotReleaseY = 1;
    public SpriteRenderer srSlot = null!;
    public Transform sprite = null!;
    public SkarvelBaseShot shot = null!;
    public Collider boxCol = null!;

    /// <summary>Charging effects: shown before the box fires, and before its row explodes.</summary>
    public GameObject psShotCharge = null!;
    public GameObject psCharge = null!;
    public ParticleSystem? psPush;
    public string acShotCharge = "warning";

    public int boxIndex;
    public float fallSpeed = 0.5f;
    public float pushCooldown = -1;
    public float pushDamageTaken;
    public bool isShooting;

    SpriteRenderer[] renderers = [];
    bool isBehind;

    /// <summary>Whether the box's row is about to explode.</summary>
    public bool IsAboutToExplode => psCharge.ActiveSelf;

    static MGPushableBoxManager? Manager => MGPushableBoxManager.instance;

    protected override void OnEnable()
    {
        base.OnEnable();
        isShooting = false;
        boxCol.Enabled = false;
        pushDamageTaken = 0;
        pushCooldown = -1;
        sprite.GameObject.SetActive(true);
        sprite.LocalPosition = Vector2.Zero;
        psShotCharge.SetActive(false);
        psCharge.SetActive(false);
        if (renderers.Length == 0)
            renderers = [.. sprite.GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)];
        SetBehindBoss(true);
        MGPushableBoxManager.boxes.Add(this);
        Manager?.CorrectPos(this);
    }

    protected override void OnDisable()
    {
        MGPushableBoxManager.boxes.Remove(this);
        base.OnDisable();
    }

    protected override void Update()
    {
        base.Update();
        pushCooldown -= Time.Delta;
        if (hp <= 0 || Manager is not { isPlayingExpSeq: false } manager)
            return;
        Transform.Position -= new Vector2(0, fallSpeed * Time.Delta);
        float y = Transform.Position.Y;
        float bottom = -GameManager.screenHalfHeight;
        bool isTooHigh = y >= manager.maxPushableY + manager.pushDistance;
        if (!isShooting)
            boxCol.Enabled = !isTooHigh;
        if (isTooHigh != isBehind)
            SetBehindBoss(isTooHigh);
        if (y <= bottom + shotChargeY && !isShooting)
            StartRoutine(Shoot());
        if (y < bottom - 1)
            PoolUtils.Despawn(Transform);
    }

    IEnumerator Shoot()
    {
        isShooting = true;
        boxCol.Enabled = false;
        psShotCharge.SetActive(true);
        SoundManager.Instance.PlaySoundFx(acShotCharge, 0.5f, 0.2f);
        while (Transform.Position.Y > shotReleaseY - GameManager.screenHalfHeight)
            yield return null;
        psShotCharge.SetActive(false);
        shot.Shot();
        sprite.GameObject.SetActive(false);
    }

    public override void RecordDamage(float damage, DamageType dmgType)
    {
        base.RecordDamage(damage, dmgType);
        pushDamageTaken += damage;
        if (pushCooldown > 0 || Manager is not { } manager || pushDamageTaken < manager.pushDamage)
            return;
        pushDamageTaken = 0;
        Push(manager.pushDistance);
    }

    public void Push(float distance)
    {
        if (Manager is not { } manager)
            return;
        pushCooldown = manager.pushCooldown;
        Transform.Position = Transform.Position with
        {
            Y = Math.Min(Transform.Position.Y + distance, manager.maxPushableY),
        };
        psPush?.Play();
        manager.CheckAlignedBox(this);
    }

    public void Burst()
    {
        GameManager.PlayOneShotExplosion("Explosion", Transform.Position, false, 1);
        PoolUtils.Despawn(Transform);
    }

    /// <summary>
    /// Draws the box behind the boss while it is too high to be pushed, and in front of it from then on.
    /// </summary>
    void SetBehindBoss(bool isOn)
    {
        isBehind = isOn;
        foreach (SpriteRenderer renderer in renderers)
            renderer.SortingLayer = isOn ? "Far" : "Enemies";
    }

    public void PlayExpSeq()
    {
        boxCol.Enabled = false;
        psCharge.SetActive(true);
    }
}

/// <summary>
/// A reward token that flies to the ship. It is only an effect: the reward itself is credited at once.
/// </summary>
public class MGPushableBoxRewardObject : Component
{
    public SpriteRenderer sr = null!;
    public float speed = 5;
    public float rigDelay = 1;
    public float gravityScale = 0.5f;
    public bool isChasing;

    Body rig = null!;
    float spd;

    protected override void Wake() => rig = Get<Body>()!;

    protected override void OnEnable()
    {
        isChasing = false;
        rig.GravityScale = gravityScale;
        rig.Velocity = Vector2.Zero;
        rig.Push(new Vector2(Rng.Range(-2f, 2f), Rng.Range(2f, 4f)));
        Invoke(StartChasing, rigDelay);
    }

    protected override void OnDisable() => CancelInvoke();

    void StartChasing()
    {
        isChasing = true;
        spd = 0;
        rig.GravityScale = 0;
        rig.Velocity = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!isChasing || TheShip.Transform is not { } ship)
            return;
        spd = Math.Min(speed, spd + speed * Time.Delta);
        Vector2 toShip = ship.Position - Transform.Position;
        float distance = toShip.Length();
        if (distance < 0.15f)
            Pools.Despawn(GameObject);
        else
            Transform.Position += toShip / distance * Math.Min(distance, spd * Time.Delta);
    }
}
