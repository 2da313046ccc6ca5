namespace Vantorix.Game;

/// <summary>
/// A part of a boss. It is hit like any enemy, but what it loses its parent loses too, and when it dies it stays where it is,
/// as a wreck, and tells its parent.
/// </summary>
public partial class MGBaseModule : Enemy
{
    /// <summary>Unique in its boss. The boss numbers those without one.</summary>
    public string moduleId = "";

    /// <summary>The phase whose list it stands in.</summary>
    public int myPhase = -1;

    /// <summary>When less than this part of its health is left, its boss goes on to the next phase; 0 is never.</summary>
    public float percToChangePhase;

    /// <summary>Its part of the boss's health, 0 to 1; 0 keeps its own.</summary>
    public float parentHealthShare;

    /// <summary>Keeps its own health when the boss's is shared out.</summary>
    public bool isMaxHPFixed;
    public float dmgRecvMult = 1;

    /// <summary>What others have given back to it.</summary>
    float mended;

    internal bool CanBeMended => hp < maxHp && mended < maxHp;

    /// <summary>What it takes of a gift: once over and no more. They come again and again, and a weak ship would never be done.</summary>
    internal float TakeGift(float gift)
    {
        gift = Math.Max(0, Math.Min(gift, Math.Min(maxHp - hp, maxHp - mended)));
        mended += gift;
        return gift;
    }

    /// <summary>Its time has not come: nothing hurts it, nobody aims at it, and it does not shield the parts behind it.</summary>
    public bool isCovered
    {
        get;
        set
        {
            field = excludeAliveEnemies = value;
            if (value)
                LeaveAlive();
            else if (IsActiveAndEnabled && !isDead)
                JoinAlive();
        }
    }

    public override bool LetsShotsPass => isCovered;

    /// <summary>Its death ends the phase; in the last one it ends the boss.</summary>
    public bool isCritical;
    public bool isDead;

    public MGBaseModule? parentModule;
    public List<MGBaseModule> childModules = [];
    public MGBossController? parentBossController;

    /// <summary>Counted by the boss: without the last of them it can no longer jump, or its shield goes down.</summary>
    public bool isJumper, isShieldGen;

    /// <summary>For the developers' boss editor.</summary>
    public List<MGBaseModule> pairedModules = [];

    public float hpBarEnableDelay;
    public Collider? hitBox;
    public List<Tween> awakeTweens = [];

    public override void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (!isCovered || delta > 0)
            base.AddHealth(delta, dmgType, bc);
    }

    protected override float HealthForOne => parentBossController is { healthForOne: { } ofOne, maxHp: > 0 } whole ? ofOne() * maxHp / whole.maxHp : maxHp;

    protected override float Bear(float loss, DamageType dmgType) =>
        parentBossController is { endurance: { } endurance } whole ? endurance.Bear(loss, dmgType, whole.maxHp) : loss;

    protected override float OnHpChanged(float delta)
    {
        if (delta > 0 && parentBossController is { canHeal: false })
            delta *= 0.01f;
        if (delta < 0)
        {
            delta *= dmgRecvMult;
            if (dmgRecvMult > 1)
                psCritDmgImpact?.Play();
        }
        float left = base.OnHpChanged(delta);
        // However hard a hit, the whole loses no more than the part had left.
        parentModule?.ChangeHpByChild(canDie ? Math.Max(left, 0) - Math.Max(hp, 0) : delta);
        if (delta < 0)
        {
            FlashOnHit();
            if (parentBossController is { modulesCanDie: false, hp: <= 0 } whole)
                whole.BossDes();
        }
        PushPhase(left);
        return left;
    }

    /// <summary>A part of a later phase pushes its boss on, a phase at each hit.</summary>
    void PushPhase(float left)
    {
        if (percToChangePhase != 0 && myPhase >= 0 && parentBossController is { } boss
            && myPhase != boss.currentPhase && left / maxHp < percToChangePhase)
            boss.ChangePhase(boss.currentPhase + 1);
    }

    /// <summary>In a boss that dies as a whole its parts only wear that whole down, and never run dry.</summary>
    public override void OnRefillHp()
    {
        hp = maxHp;
        UpdateHealthBar();
        base.OnRefillHp();
    }

    /// <summary>Takes a part's loss over as it is.</summary>
    public virtual void ChangeHpByChild(float delta) => hp += delta;

    public virtual void OnChildDie(MGBaseModule child) { }

    public virtual void Kill(bool to1HP)
    {
        if (hp <= 0)
            return;
        health = to1HP ? 1 : 0;
        CheckDie();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        awakeTweens.ForEach(static tween => tween.Play());
    }

    protected override void Start()
    {
        base.Start();
        if (healthBar is { GameObject.Active: true } && hpBarEnableDelay > 0)
        {
            healthBar.GameObject.SetActive(false);
            Invoke(nameof(EnableHealthBar), hpBarEnableDelay);
        }
        Init();
    }

    public void Init()
    {
        foreach (MGBaseModule child in childModules)
            child.parentModule = this;
        hitBox ??= Get<Collider>();
    }

    /// <summary>Called by the boss, once.</summary>
    public void InitModule()
    {
        if (parentBossController is not { } boss || disableShotOnEnable < 0)
            return;
        boss.InitTmpDisabledShots();
        if (boss.currentPhase < boss.tmpDisabledShots.Count)
            boss.tmpDisabledShots[boss.currentPhase].AddDistinct(disableShotOnEnable);
    }

    /// <summary>A stun takes the whole boss.</summary>
    public override void ApplyStun(float duration)
    {
        if (parentBossController is { } boss && boss != this)
            boss.ApplyStun(duration);
        else
            base.ApplyStun(duration);
    }

    public void ShowHitBox(bool isShown)
    {
        if (isShown && isDead)
            return;
        if (hitBox.IsAlive())
            hitBox.Enabled = isShown;
        healthBar?.GameObject.SetActive(isShown);
    }

    public void Hide()
    {
        if (!isDead && GameObject.ActiveSelf)
            GameObject.SetActive(false);
    }

    public void Unhide() => GameObject.SetActive(true);

    public void Multi_SetModuleData(MGModuleData data)
    {
        hp = data.hp;
        maxHp = Math.Max(maxHp, hp);
    }
}

/// <summary>A part's health as servers tell it.</summary>
public sealed class MGModuleData
{
    public string id { get; set; } = "";
    public float hp { get; set; }
}
