namespace Vantorix.Game;

// What happens when a part is destroyed: it becomes a dark, burning wreck, and the boss loses the attacks that need it.
public partial class BossPart
{
    const int MaxBurnParticles = 50;
    const int SoulCount = 3;
    static readonly Color WreckColor = new(0.42f, 0.4f, 0.44f, 1);

    /// <summary>Raised by the boss when the part is destroyed.</summary>
    public Signal Died { get; } = new();
    public bool ShouldBurnWhenDead = true;
    public string FireTemplate = "";
    public ParticleSystem? FireEffect;

    /// <summary>Whether the part's sprite is thrown off when it is destroyed, while the stump burns on.</summary>
    public bool BreaksOff;

    /// <summary>
    /// Whether the part keeps its sprite and its guns when it is destroyed, because another part goes on using them.
    /// </summary>
    public bool KeepsSpriteAndGuns;
    public List<GameObject> HiddenOnDeath = [];
    public List<GameObject> ShownOnDeath = [];

    /// <summary>Phase whose main attack needs this part; -1 for none.</summary>
    public int MainAttackPhase = -1;

    /// <summary>
    /// Special attacks of the part's phase that need it. The boss loses each of them with the last part that lists it.
    /// </summary>
    public List<int> AttacksLostOnDeath = [];

    /// <summary>
    /// Destroys this part and all parts attached to it. The boss itself overrides this, because its death ends the
    /// fight.
    /// </summary>
    public virtual void Defeat()
    {
        if (!CanDie)
            return;
        if (!IsDead)
            Break();
        KillChildParts();
    }

    void Break()
    {
        IsDead = true;
        RemoveFromLivingEnemies();
        try
        {
            BecomeWreck();
            EndPhaseIfCritical();
        }
        catch (Exception error)
        {
            // The fight has to go on even if an effect of the part fails, or it would never end.
            Log.Error($"Destroying the part {Name} of a boss failed: {error}");
            DevPanel.Instance?.LastError = $"Destroying the part {Name} of a boss failed: {error.Message}";
        }
    }

    protected void KillChildParts()
    {
        foreach (BossPart child in ChildParts.ToArray())
        {
            if (!child.Exists() || child.IsDead || child.Health <= 0)
                continue;
            child.CanDie = true;
            child.Health = 0;
            child.DieIfOutOfHealth();
        }
    }

    void BecomeWreck()
    {
        if (HitBox.Exists())
            HitBox.Enabled = false;
        StopGuns();
        Explosions.Play("Explosion", Transform.Position, scale: 1.6f);
        SoundManager.Instance.PlayEffect("explosion-medium", side: SoundManager.GetSide(Transform.Position));
        FollowingSoul.SpawnAt(Transform.Position, SoulCount);
        CatchFire();
        DarkenOrBreakOff();
        ParentPart?.OnChildDeath(this);
        HealthBar?.GameObject.SetActive(false);
        HiddenOnDeath.ForEach(static gameObject => gameObject.SetActive(false));
        ShownOnDeath.ForEach(static gameObject => gameObject.SetActive(true));
    }

    /// <summary>Stops the guns of a destroyed part, even in the middle of a volley.</summary>
    void StopGuns()
    {
        if (KeepsSpriteAndGuns)
            return;
        foreach (BaseShot shot in GetAllInChildren<BaseShot>())
        {
            if (shot.GameObject != GameObject && shot.GetInParent<BossPart>() == this)
                shot.GameObject.SetActive(false);
        }
    }

    void CatchFire()
    {
        if (!ShouldBurnWhenDead)
            return;
        if (FireEffect == null && FireTemplate != "")
        {
            GameObject fire = Templates.Create(FireTemplate, parent: Transform);
            fire.Transform.Position = Transform.Position;
            FireEffect = fire.GetInChildren<ParticleSystem>(inactive: true);
        }
        if (FireEffect == null)
            return;
        FireEffect.MaxParticles = MaxBurnParticles;
        FireEffect.Play();
    }

    void DarkenOrBreakOff()
    {
        EndFlash();
        if (FlashingSprite == null || KeepsSpriteAndGuns)
            return;
        if (BreaksOff)
        {
            Vector2 outwards = new(MathF.Sign(Transform.LocalPosition.X) * 0.6f, 0);
            Wreckage.BlowAway(FlashingSprite.GameObject, outwards);
            return;
        }
        FlashingSprite.Effects.Grey = 0.7f;
        FlashingSprite.Color = WreckColor;
    }

    /// <summary>If the part is critical, ends the phase with it, or kills the boss in the last phase.</summary>
    void EndPhaseIfCritical()
    {
        if (!IsCritical || ParentPart is not { } parent)
            return;
        if (parent == OwningBoss && !OwningBoss.IsInLastPhase)
            OwningBoss.KillCurrentPhaseParts(shouldKeepOneHp: false);
        else
            parent.Defeat();
    }

    public void Revive()
    {
        IsDead = false;
        AddToLivingEnemies();
        if (FlashingSprite != null)
        {
            FlashingSprite.Effects.Grey = 0;
            FlashingSprite.Color = Color.White;
        }
        foreach (BaseShot shot in GetAllInChildren<BaseShot>(inactive: true))
            shot.GameObject.SetActive(true);
        if (HitBox.Exists())
            HitBox.Enabled = true;
        if (HealthBar != null && OwningBoss is not { AreHealthBarsHidden: true })
            HealthBar.GameObject.SetActive(true);
        UpdateHealthBar();
    }
}
