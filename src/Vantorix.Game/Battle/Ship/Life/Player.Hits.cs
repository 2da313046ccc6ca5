namespace Vantorix.Game;

/// <summary>From a touch to the death call: what protects the ship, in the order in which it is asked.</summary>
public partial class Player
{
    /// <summary>Game time until which the ship is invulnerable.</summary>
    public double invulUntil;

    /// <summary>Game time until which the timed shield lasts.</summary>
    public double shieldUntil;

    /// <summary>While a shield bomb is prepared, nothing touches the ship.</summary>
    public bool safeLifeShieldBomb;
    public Collider? col2D;
    public EBull? ebull;

    /// <summary>What last touched the ship to harm it.</summary>
    public GameObject? struckBy;

    public bool isInvul => invulUntil >= Time.Now;
    public bool isShield => shieldUntil >= Time.Now;

    /// <summary>An ordinary hit does nothing now.</summary>
    public bool SafeLife => isShield || isInvul;

    /// <summary>Under a shield of any kind, or safe for a moment: heat, cold and acid do not reach it either.</summary>
    public bool IsSealed => SafeLife || safeLifeShieldBomb || ItemManager.isInvi;

    /// <summary>Only ever lengthens.</summary>
    public void SetInvul(float dur) => invulUntil = Math.Max(invulUntil, Time.Now + dur);

    /// <summary>Only ever lengthens.</summary>
    public void SetShield(float dur) => shieldUntil = Math.Max(shieldUntil, Time.Now + dur);

    public void ClearInvulStatus()
    {
        invulUntil = shieldUntil = 0;
        ItemManager.isInvi = false;
        ItemInGamePlay.instance?.objShied?.SetActive(false);
    }

    public void SetHtc(bool val)
    {
        if (col2D != null)
            col2D.Enabled = val;
    }

    /// <summary>Chance to block a boss's attack in a versus battle.</summary>
    public float bossPvpAtkBlockChance => GetTypeShip() == 9 && ItemManager.SkinOf(10) == 5 ? 0.65f : 0;

    protected override void OnContactBegin(Contact contact)
    {
        if (playerCtrl.isPlayingTransAnim || GameManager.IsMatchOver)
            return;
        if (contact.Tag == "poison" && !IsSealed)
            TakePoison();
        ebull = contact.Tag == "Ebull" ? contact.Object.GetInChildren<EBull>(inactive: true) : null;
        if (contact.Tag is not ("Ebull" or "ShieldEnemy"))
            return;
        struckBy = contact.Object;
        float size = 0;
        if (UpdateProfileBehaviour.config.evaMaxSize > 0)
            size = (contact.Other.Bounds.Size.X + contact.Other.Bounds.Size.Y) / 2;
        TakeHit(ebull, size);
        // Heat or a blast may kill it later, and then this was not the reason.
        if (!isDead)
            ForgetTouch();
    }

    void ForgetTouch() => (ebull, struckBy) = (null, null);

    void TakePoison()
    {
        playerCtrl.fxBeFrozen?.SetActive(true);
        SoundManager.instance.PlaySoundFx(GAMESTATE.SOUND_BROKEN_GUN);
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

    /// <summary>By the tech tree, which does not rest like the expert item.</summary>
    static bool IsDeflected => Rng.Range(0f, 100) < TechManager.GetTechStat(TechID.REFLECTION);

    /// <summary>Too large to slip through, but whatever protects the ship from bullets protects it here.</summary>
    public void TakeBlast() => TakeHit(null, float.MaxValue);

    /// <summary>A hit by an enemy bullet, or by a hazard when there is none. Large ones can neither be dodged nor evaded.</summary>
    public void TakeHit(EBull? ebull, float size)
    {
        if (ebull is { isHarmless: true } || isInvul || safeLifeShieldBomb || isDead || GameManager.IsDecided)
            return;
        if (ebull is not { canPierceShield: true } && IsSealed)
        {
            SoundManager.instance.PlaySoundFx("shield-hit");
            return;
        }
        bool canDodge = size <= UpdateProfileBehaviour.config.evaMaxSize;
        if (canDodge && isEvading)
            return;
        if (canDodge && (IsDeflected || GameManager.Instance.mod_Evasion.Check(1)))
            Evade(defaultEvadeDur, true);
        else
            Die(false);
    }
}
