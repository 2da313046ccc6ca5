namespace Vantorix.Game;

/// <summary>
/// Hits on the ship, from the first contact to its death. Its protections are checked in a fixed order.
/// </summary>
public partial class Player
{
    /// <summary>Game time until which the ship is invulnerable.</summary>
    public double invulUntil;

    /// <summary>Game time until which the timed shield lasts.</summary>
    public double shieldUntil;

    /// <summary>Whether a shield bomb is being prepared. Nothing can hit the ship meanwhile.</summary>
    public bool safeLifeShieldBomb;
    public Collider? col2D;
    public EBull? ebull;

    /// <summary>The object that hit the ship. It is kept only if the hit was fatal.</summary>
    public GameObject? struckBy;

    public bool isInvul => invulUntil >= Time.Now;
    public bool isShield => shieldUntil >= Time.Now;

    /// <summary>Whether ordinary hits have no effect.</summary>
    public bool SafeLife => isShield || isInvul;

    /// <summary>
    /// Whether a shield or brief invulnerability protects the ship. It also keeps off heat, cold, goo and poison.
    /// </summary>
    public bool IsProtected => SafeLife || safeLifeShieldBomb || ItemManager.isInvi;

    /// <summary>Extends the invulnerability; never shortens it.</summary>
    public void SetInvul(float dur) => invulUntil = Math.Max(invulUntil, Time.Now + dur);

    /// <summary>Extends the shield; never shortens it.</summary>
    public void SetShield(float dur) => shieldUntil = Math.Max(shieldUntil, Time.Now + dur);

    public void ClearInvulStatus()
    {
        invulUntil = shieldUntil = 0;
        ItemManager.isInvi = false;
        ItemInGamePlay.instance?.objShied?.SetActive(false);
    }

    public void SetHtc(bool isEnabled)
    {
        if (col2D != null)
            col2D.Enabled = isEnabled;
    }

    /// <summary>Chance (0 to 1) to block a boss's attack in a PvP battle.</summary>
    public float bossPvpAtkBlockChance => PlayerController.Instance.isShip10WithSkin5 ? 0.65f : 0;

    protected override void OnContactBegin(Contact contact)
    {
        if (playerCtrl.isPlayingTransAnim || GameManager.IsMatchOver)
            return;
        if (contact.Tag == "poison" && !IsProtected)
            TakePoison();
        ebull = contact.Tag == "Ebull" ? contact.Object.GetInChildren<EBull>(inactive: true) : null;
        if (contact.Tag is not ("Ebull" or "ShieldEnemy"))
            return;
        struckBy = contact.Object;
        float size = 0;
        if (UpdateProfileBehaviour.config.evaMaxSize > 0)
            size = (contact.Other.Bounds.Size.X + contact.Other.Bounds.Size.Y) / 2;
        TakeHit(ebull, size);
        // Heat or a blast may kill the ship later, and this hit must not be shown as the cause.
        if (!isDead)
            ClearLastHit();
    }

    void ClearLastHit()
    {
        ebull = null;
        struckBy = null;
    }

    void TakePoison()
    {
        playerCtrl.fxBeFrozen?.SetActive(true);
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_BROKEN_GUN);
        CancelInvoke(nameof(HideFxPoison));
        Invoke(nameof(HideFxPoison), 2.5f);
        playerCtrl.levelBull /= 2;
        playerCtrl.levelBulletSave = playerCtrl.levelBull;
        if (ItemManager.isSpecialDrone && currentDrone != null)
        {
            currentDrone.levelPower /= 2;
            currentDrone.CheckState();
        }
        PlayerController.RefreshPowerDisplay();
    }

    public void HideFxPoison()
    {
        if (!playerCtrl.isFrozen)
            playerCtrl.fxBeFrozen?.SetActive(false);
    }

    /// <summary>
    /// Returns whether the tech tree's reflection chance deflects this hit. Unlike the evasion from expert items, it
    /// has no cooldown.
    /// </summary>
    static bool RollDeflection() => Rng.Range(0f, 100) < TechManager.GetTechStat(TechID.REFLECTION);

    /// <summary>
    /// Hits the ship with a blast. It is too large to evade, but the ship's protections against bullets apply.
    /// </summary>
    public void TakeBlast() => TakeHit(null, float.MaxValue);

    /// <summary>
    /// Handles a hit by an enemy bullet, or by a hazard if <paramref name="bullet"/> is null. Large ones cannot be
    /// evaded.
    /// </summary>
    public void TakeHit(EBull? bullet, float size)
    {
        if (bullet is { isHarmless: true } || isInvul || safeLifeShieldBomb || isDead || GameManager.IsDecided)
            return;
        if (bullet is not { canPierceShield: true } && IsProtected)
        {
            SoundManager.instance.PlaySoundFx("shield-hit");
            return;
        }
        bool canDodge = size <= UpdateProfileBehaviour.config.evaMaxSize;
        if (canDodge && isEvading)
            return;
        if (canDodge && (RollDeflection() || GameManager.Instance.mod_Evasion.Check(1)))
            Evade(defaultEvadeDur, true);
        else
            Die(false);
    }
}
