namespace Vantorix.Game;

// What is left of a part, and what goes with it.
public partial class MGBaseModule
{
    const int maxBurnParticles = 50, SoulsLeft = 3;

    /// <summary>Raised by the boss.</summary>
    public Signal invokeOnDes { get; } = new();

    /// <summary>The wreck. Without one the own picture turns dark.</summary>
    public GameObject? objDisabled;
    public bool burnOnDes = true;

    /// <summary>Its picture is thrown off; the stump burns on.</summary>
    public bool breaksOff;
    public string templateBurning = "";
    public ParticleSystem? effectBurning;
    public Transform? placeholderBurning;

    /// <summary>Another part goes on fighting in the same picture.</summary>
    public bool keepsLook;
    public GameObject? weapon;
    public List<Component> disableOnDes = [];
    public List<GameObject> deactivateOnDes = [], activateOnDes = [];

    /// <summary>When not, its whole object is switched off.</summary>
    public bool onlyDisableOnDead = true;

    /// <summary>By phase: what pins the wreck to another part that moves.</summary>
    public List<Component> phaseDisableAnimOverride = [];
    public Component? currentAnimOverride;

    // Shots of its phase that need it: the last part that names one takes it along.
    public List<int> disableShotsOnDes = [];
    public int phaseMainShot = -1;

    /// <summary>Left out while it lives, and some time after its death back again.</summary>
    public int disableShotOnEnable = -1, enableShotOnDes = -1;

    public Animator? directAnim;
    public List<int> disableAnimStateOnDes = [];
    public List<string> disablePathStateOnDes = [];
    public string playAnimOnDes = "";
    public bool useDirectDesAnim;

    /// <summary>A shot that it takes along while it plays is left at once.</summary>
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
        LeaveAlive();
        try
        {
            BecomeWreck(nonRemote);
            EndParent();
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
        Silence();
        PinToOverride();
        if (nonRemote)
        {
            GameManager.PlayOneShotExplosion("Explosion", Transform.Position, false, 1.6f);
            SoundManager.Instance.PlaySoundFx("explosion-medium", side: SoundManager.SideOf(Transform.Position));
            FollowingSoul.Leave(Transform.Position, SoulsLeft);
            Burn();
        }
        Darken();
        if (!onlyDisableOnDead)
            GameObject.SetActive(false);
        if (nonRemote)
            parentModule?.OnChildDie(this);
        hpBoss?.Transform.Parent?.Parent?.GameObject.SetActive(false);
        healthBar?.GameObject.SetActive(false);
        weapon?.SetActive(false);
        disableOnDes.ForEach(static part => part.Enabled = false);
        deactivateOnDes.ForEach(static thing => thing.SetActive(false));
        activateOnDes.ForEach(static thing => thing.SetActive(true));
    }

    /// <summary>A wreck's guns fall silent, in the middle of a volley too.</summary>
    void Silence()
    {
        if (keepsLook)
            return;
        foreach (SkarvelBaseShot gun in GetAllInChildren<SkarvelBaseShot>())
        {
            if (gun.GameObject != GameObject && gun.GetInParent<MGBaseModule>() == this)
                gun.GameObject.SetActive(false);
        }
    }

    void PinToOverride()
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

    /// <summary>From a wreck back to a part that fights.</summary>
    public void Rise()
    {
        isDead = false;
        JoinAlive();
        objDisabled?.SetActive(false);
        if (hitFlash != null)
            (hitFlash.Effects.Grey, hitFlash.Color) = (0, Color.White);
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

    void Darken()
    {
        if (objDisabled != null)
        {
            objDisabled.SetActive(true);
            return;
        }
        EndFlash();
        if (hitFlash == null || keepsLook)
            return;
        if (breaksOff && parentBossController?.animEvent is { } receiver)
        {
            receiver.BlowAway(hitFlash.GameObject, new Vector2(MathF.Sign(Transform.LocalPosition.X) * 0.6f, 0));
            return;
        }
        hitFlash.Effects.Grey = 0.7f;
        hitFlash.Color = new Color(0.42f, 0.4f, 0.44f, 1);
    }

    /// <summary>A part without which its parent is nothing.</summary>
    void EndParent()
    {
        if (!isCritical || parentModule is not { } parent)
            return;
        if (parent == parentBossController && parentBossController.currentPhase < parentBossController.phaseShots.Count - 1)
            parentBossController.KillCurrentPhase(false);
        else
            parent.BossDes();
    }
}
