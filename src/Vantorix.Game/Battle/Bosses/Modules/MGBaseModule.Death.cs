namespace Vantorix.Game;

// What happens when a part is destroyed: its wreck, and what the boss loses with it.
public partial class MGBaseModule
{
    const int maxBurnParticles = 50;
    const int SoulCount = 3;

    /// <summary>Raised by the boss when the part is destroyed.</summary>
    public Signal invokeOnDes { get; } = new();

    /// <summary>The wreck. Without one, the part's own sprite is darkened.</summary>
    public GameObject? objDisabled;
    public bool burnOnDes = true;

    /// <summary>Whether the part's sprite is thrown off when it is destroyed, while the stump burns on.</summary>
    public bool breaksOff;
    public string templateBurning = "";
    public ParticleSystem? effectBurning;
    public Transform? placeholderBurning;

    /// <summary>
    /// Whether the part keeps its sprite and its guns when it is destroyed, because another part goes on using them.
    /// </summary>
    public bool keepsSpriteAndGuns;
    public GameObject? weapon;
    public List<Component> disableOnDes = [];
    public List<GameObject> deactivateOnDes = [];
    public List<GameObject> activateOnDes = [];

    /// <summary>Whether a destroyed part stays visible. If not, its whole object is deactivated.</summary>
    public bool onlyDisableOnDead = true;

    /// <summary>Components that attach the wreck to another, moving part, by phase.</summary>
    public List<Component> phaseDisableAnimOverride = [];
    public Component? currentAnimOverride;

    // Shots of the part's phase that need it. Each is lost with the last part that lists it.
    public List<int> disableShotsOnDes = [];
    public int phaseMainShot = -1;

    /// <summary>
    /// The shot that is blocked while the part lives, and the shot that returns some time after its destruction.
    /// </summary>
    public int disableShotOnEnable = -1;
    public int enableShotOnDes = -1;

    public Animator? directAnim;
    public List<int> disableAnimStateOnDes = [];
    public List<string> disablePathStateOnDes = [];
    public string playAnimOnDes = "";
    public bool useDirectDesAnim;

    /// <summary>
    /// Whether the boss stops a shot at once if it is playing when this part's destruction removes it.
    /// </summary>
    public bool autoDesAnim;

    public override void BossDes()
    {
        if (!canDie)
            return;
        if (parentModule != null)
            DisableModule(true);
        else
            base.BossDes();
        DesChildren();
    }

    public void DesChildren()
    {
        foreach (MGBaseModule child in childModules.ToArray())
        {
            if (!child.IsAlive() || child.isDead || child.hp <= 0)
                continue;
            child.canDie = true;
            child.hp = 0;
            child.CheckDie();
        }
    }

    public void DisableModule(bool nonRemote)
    {
        if (isDead)
            return;
        isDead = true;
        RemoveFromAliveEnemies();
        try
        {
            BecomeWreck(nonRemote);
            EndPhaseIfCritical();
        }
        catch (Exception error)
        {
            Log.Error($"> EXCEPTION: DisableModule: {Name} :: {error}");
            MGDebugHotkey.instance?.txtError = $"DisableModule: {Name} :: {error.Message}";
        }
    }

    void BecomeWreck(bool nonRemote)
    {
        if (hitBox.IsAlive())
            hitBox.Enabled = false;
        StopGuns();
        ApplyAnimOverride();
        if (nonRemote)
        {
            GameManager.PlayOneShotExplosion("Explosion", Transform.Position, false, 1.6f);
            SoundManager.Instance.PlaySoundFx("explosion-medium", side: SoundManager.PanOf(Transform.Position));
            FollowingSoul.Leave(Transform.Position, SoulCount);
            Burn();
        }
        ShowWreck();
        if (!onlyDisableOnDead)
            GameObject.SetActive(false);
        if (nonRemote)
            parentModule?.OnChildDie(this);
        hpBoss?.Transform.Parent?.Parent?.GameObject.SetActive(false);
        healthBar?.GameObject.SetActive(false);
        weapon?.SetActive(false);
        disableOnDes.ForEach(static component => component.Enabled = false);
        deactivateOnDes.ForEach(static gameObject => gameObject.SetActive(false));
        activateOnDes.ForEach(static gameObject => gameObject.SetActive(true));
    }

    /// <summary>Stops the guns of a destroyed part, even in the middle of a volley.</summary>
    void StopGuns()
    {
        if (keepsSpriteAndGuns)
            return;
        foreach (SkarvelBaseShot gun in GetAllInChildren<SkarvelBaseShot>())
        {
            if (gun.GameObject != GameObject && gun.GetInParent<MGBaseModule>() == this)
                gun.GameObject.SetActive(false);
        }
    }

    void ApplyAnimOverride()
    {
        if (parentBossController is not { } boss || boss.currentPhase >= phaseDisableAnimOverride.Count)
            return;
        currentAnimOverride = phaseDisableAnimOverride[boss.currentPhase];
        currentAnimOverride.Enabled = true;
    }

    public void ReleaseAnimOverride()
    {
        if (currentAnimOverride.IsAlive())
            currentAnimOverride.Enabled = false;
        currentAnimOverride = null;
    }

    /// <summary>Revives a destroyed part.</summary>
    public void Revive()
    {
        isDead = false;
        AddToAliveEnemies();
        objDisabled?.SetActive(false);
        if (hitFlash != null)
        {
            hitFlash.Effects.Grey = 0;
            hitFlash.Color = Color.White;
        }
        foreach (SkarvelBaseShot gun in GetAllInChildren<SkarvelBaseShot>(inactive: true))
            gun.GameObject.SetActive(true);
        if (hitBox.IsAlive())
            hitBox.Enabled = true;
        if (healthBar != null && parentBossController is not { hideHealthBars: true })
            healthBar.GameObject.SetActive(true);
        UpdateHealthBar();
    }

    void Burn()
    {
        if (!burnOnDes)
            return;
        if (effectBurning == null && templateBurning != "")
        {
            GameObject fire = Templates.Create(templateBurning, parent: Transform);
            fire.Transform.Position = (placeholderBurning ?? Transform).Position;
            effectBurning = fire.GetInChildren<ParticleSystem>(inactive: true);
        }
        if (effectBurning == null)
            return;
        effectBurning.MaxParticles = maxBurnParticles;
        effectBurning.Play();
    }

    void ShowWreck()
    {
        if (objDisabled != null)
        {
            objDisabled.SetActive(true);
            return;
        }
        EndFlash();
        if (hitFlash == null || keepsSpriteAndGuns)
            return;
        if (breaksOff && parentBossController?.animEvent is { } receiver)
        {
            Vector2 outwards = new(MathF.Sign(Transform.LocalPosition.X) * 0.6f, 0);
            receiver.BlowAway(hitFlash.GameObject, outwards);
            return;
        }
        hitFlash.Effects.Grey = 0.7f;
        hitFlash.Color = new Color(0.42f, 0.4f, 0.44f, 1);
    }

    /// <summary>If the part is critical, ends the phase with it, or kills the boss in the last phase.</summary>
    void EndPhaseIfCritical()
    {
        if (!isCritical || parentModule is not { } parent)
            return;
        if (
            parent == parentBossController
            && parentBossController.currentPhase < parentBossController.phaseShots.Count - 1
        )
            parentBossController.KillCurrentPhase(false);
        else
            parent.BossDes();
    }
}
