namespace Vantorix.Game;

// What happens when a part is destroyed: its wreck, and what the boss loses with it.
public partial class BossPart
{
    const int MaxBurnParticles = 50;
    const int SoulCount = 3;

    /// <summary>Raised by the boss when the part is destroyed.</summary>
    public Signal OnDied { get; } = new();

    /// <summary>The wreck. Without one, the part's own sprite is darkened.</summary>
    public GameObject? Wreck;
    public bool ShouldBurnWhenDead = true;

    /// <summary>Whether the part's sprite is thrown off when it is destroyed, while the stump burns on.</summary>
    public bool BreaksOff;
    public string FireTemplate = "";
    public ParticleSystem? FireEffect;
    public Transform? FirePlace;

    /// <summary>
    /// Whether the part keeps its sprite and its guns when it is destroyed, because another part goes on using them.
    /// </summary>
    public bool KeepsSpriteAndGuns;
    public GameObject? Weapon;
    public List<Component> DisabledOnDeath = [];
    public List<GameObject> HiddenOnDeath = [];
    public List<GameObject> ShownOnDeath = [];

    /// <summary>Whether a destroyed part stays visible. If not, its whole object is deactivated.</summary>
    public bool IsVisibleWhenDead = true;

    /// <summary>Components that attach the wreck to another, moving part, by phase.</summary>
    public List<Component> WreckAttachmentsByPhase = [];
    public Component? CurrentWreckAttachment;

    /// <summary>Phase whose main shot needs this part; -1 for none.</summary>
    public int MainShotPhase = -1;

    /// <summary>
    /// Special shots of the part's phase that need it. The boss loses each of them with the last part that lists it.
    /// </summary>
    public List<int> ShotsLostOnDeath = [];

    /// <summary>Whether the boss also breaks off such a shot if it is firing it at that moment.</summary>
    public bool ShouldStopShotOnDeath;

    /// <summary>Shot that the boss cannot fire while the part lives; -1 for none.</summary>
    public int ShotBlockedWhileAlive = -1;

    /// <summary>Blocked shot that returns some time after the part's destruction; -1 for none.</summary>
    public int ShotUnblockedOnDeath = -1;

    public Animator? OwnAnimator;

    /// <summary>Shots whose states in <see cref="OwnAnimator"/> are disabled when the part is destroyed.</summary>
    public List<int> ShotStatesDisabledOnDeath = [];
    public List<string> StatePathsDisabledOnDeath = [];
    public string StatePlayedOnDeath = "";

    /// <summary>
    /// Whether <see cref="OwnAnimator"/> plays <see cref="StatePlayedOnDeath"/>, and not the animator of the boss.
    /// </summary>
    public bool IsDeathOnOwnAnimator;

    /// <summary>
    /// Destroys this part and all parts attached to it. Only a part without a parent, which is the boss itself, ends
    /// the boss.
    /// </summary>
    public override void EndBoss()
    {
        if (!CanDie)
            return;
        if (ParentPart != null)
            DieAsPart();
        else
            base.EndBoss();
        KillChildParts();
    }

    public void KillChildParts()
    {
        foreach (BossPart child in ChildParts.ToArray())
        {
            if (!child.IsAlive() || child.IsDead || child.Hp <= 0)
                continue;
            child.CanDie = true;
            child.Hp = 0;
            child.DieIfOutOfHp();
        }
    }

    void DieAsPart()
    {
        if (IsDead)
            return;
        IsDead = true;
        RemoveFromAliveEnemies();
        try
        {
            BecomeWreck();
            EndPhaseIfCritical();
        }
        catch (Exception error)
        {
            Log.Error($"Destroying the part {Name} of a boss failed: {error}");
            DevPanel.Instance?.LastError = $"Destroying the part {Name} of a boss failed: {error.Message}";
        }
    }

    void BecomeWreck()
    {
        if (HitBox.IsAlive())
            HitBox.Enabled = false;
        StopGuns();
        AttachWreck();
        BattleManager.PlayExplosion("Explosion", Transform.Position, false, 1.6f);
        SoundManager.Instance.PlayEffect("explosion-medium", side: SoundManager.PanOf(Transform.Position));
        FollowingSoul.Leave(Transform.Position, SoulCount);
        CatchFire();
        ShowWreck();
        if (!IsVisibleWhenDead)
            GameObject.SetActive(false);
        ParentPart?.OnChildDie(this);
        BossHpBar?.Transform.Parent?.Parent?.GameObject.SetActive(false);
        HealthBar?.GameObject.SetActive(false);
        Weapon?.SetActive(false);
        DisabledOnDeath.ForEach(static component => component.Enabled = false);
        HiddenOnDeath.ForEach(static gameObject => gameObject.SetActive(false));
        ShownOnDeath.ForEach(static gameObject => gameObject.SetActive(true));
    }

    /// <summary>Stops the guns of a destroyed part, even in the middle of a volley.</summary>
    void StopGuns()
    {
        if (KeepsSpriteAndGuns)
            return;
        foreach (BaseShot gun in GetAllInChildren<BaseShot>())
        {
            if (gun.GameObject != GameObject && gun.GetInParent<BossPart>() == this)
                gun.GameObject.SetActive(false);
        }
    }

    void AttachWreck()
    {
        if (OwningBoss is not { } boss || boss.CurrentPhase >= WreckAttachmentsByPhase.Count)
            return;
        CurrentWreckAttachment = WreckAttachmentsByPhase[boss.CurrentPhase];
        CurrentWreckAttachment.Enabled = true;
    }

    void CatchFire()
    {
        if (!ShouldBurnWhenDead)
            return;
        if (FireEffect == null && FireTemplate != "")
        {
            GameObject fire = Templates.Create(FireTemplate, parent: Transform);
            fire.Transform.Position = (FirePlace ?? Transform).Position;
            FireEffect = fire.GetInChildren<ParticleSystem>(inactive: true);
        }
        if (FireEffect == null)
            return;
        FireEffect.MaxParticles = MaxBurnParticles;
        FireEffect.Play();
    }

    void ShowWreck()
    {
        if (Wreck != null)
        {
            Wreck.SetActive(true);
            return;
        }
        EndFlash();
        if (FlashingSprite == null || KeepsSpriteAndGuns)
            return;
        if (BreaksOff && OwningBoss?.EventReceiver is { } receiver)
        {
            Vector2 outwards = new(MathF.Sign(Transform.LocalPosition.X) * 0.6f, 0);
            receiver.BlowAway(FlashingSprite.GameObject, outwards);
            return;
        }
        FlashingSprite.Effects.Grey = 0.7f;
        FlashingSprite.Color = new Color(0.42f, 0.4f, 0.44f, 1);
    }

    /// <summary>If the part is critical, ends the phase with it, or kills the boss in the last phase.</summary>
    void EndPhaseIfCritical()
    {
        if (!IsCritical || ParentPart is not { } parent)
            return;
        if (parent == OwningBoss && OwningBoss.CurrentPhase < OwningBoss.ShotCountByPhase.Count - 1)
            OwningBoss.KillPartsOfPhase(false);
        else
            parent.EndBoss();
    }

    public void ReleaseWreck()
    {
        if (CurrentWreckAttachment.IsAlive())
            CurrentWreckAttachment.Enabled = false;
        CurrentWreckAttachment = null;
    }

    public void Revive()
    {
        IsDead = false;
        AddToAliveEnemies();
        Wreck?.SetActive(false);
        if (FlashingSprite != null)
        {
            FlashingSprite.Effects.Grey = 0;
            FlashingSprite.Color = Color.White;
        }
        foreach (BaseShot gun in GetAllInChildren<BaseShot>(inactive: true))
            gun.GameObject.SetActive(true);
        if (HitBox.IsAlive())
            HitBox.Enabled = true;
        if (HealthBar != null && OwningBoss is not { AreHealthBarsHidden: true })
            HealthBar.GameObject.SetActive(true);
        UpdateHealthBar();
    }
}
