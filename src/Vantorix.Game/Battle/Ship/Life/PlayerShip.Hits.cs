namespace Vantorix.Game;

/// <summary>
/// Hits on the ship, from the contact to the death. A hit has no effect if the ship is protected, evades it, or
/// deflects it by chance.
/// </summary>
public partial class PlayerShip
{
    const float EvadeSeconds = 1;

    public Collider? HitCollider;

    /// <summary>The enemy bullet that hit the ship. It is kept only if the hit was fatal.</summary>
    public EnemyBullet? StrikingBullet;

    /// <summary>The bullet, enemy or other object that hit the ship. It is kept only if the hit was fatal.</summary>
    public GameObject? StrikingObject;

    public void SetHittable(bool isEnabled)
    {
        if (HitCollider != null)
            HitCollider.Enabled = isEnabled;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (Controller.IsTransforming || BattleManager.IsMatchOver)
            return;
        if (contact.Tag == "poison" && !Protection.IsActive)
            TakePoison();
        const string DeadlyTag = "Ebull";
        const string ShieldTag = "ShieldEnemy";
        StrikingBullet = contact.Tag == DeadlyTag ? contact.Object.GetInChildren<EnemyBullet>(inactive: true) : null;
        if (contact.Tag is not (DeadlyTag or ShieldTag))
            return;
        StrikingObject = contact.Object;
        TakeHit(StrikingBullet, GetDodgeSize(contact.OtherCollider));
        // Heat or a blast may kill the ship later, and this hit must not be shown as the cause.
        if (!IsDead)
            ClearLastHit();
    }

    /// <summary>Returns the average of an object's width and height; 0 if objects of any size can be dodged.</summary>
    static float GetDodgeSize(Collider striking)
    {
        if (ProfileChangeLog.Settings.MaxDodgedBulletSize <= 0)
            return 0;
        Vector2 size = striking.Bounds.Size;
        return (size.X + size.Y) / 2;
    }

    void ClearLastHit()
    {
        StrikingBullet = null;
        StrikingObject = null;
    }

    /// <summary>Halves the power level of the ship, and that of its drone in a drone mission.</summary>
    void TakePoison()
    {
        Controller.Stun.WeaponFreezeEffect?.SetActive(true);
        SoundManager.SharedInstance.PlayEffect(Sounds.BrokenGun);
        CancelCalls(nameof(HidePoisonEffect));
        CallLater(nameof(HidePoisonEffect), 2.5f);
        Controller.Power.Level /= 2;
        Controller.Power.CollectedLevel = Controller.Power.Level;
        BorrowedDrone.HalvePower();
        PowerDisplay.Refresh();
    }

    public void HidePoisonEffect()
    {
        if (!Controller.Stun.IsWeaponFrozen)
            Controller.Stun.WeaponFreezeEffect?.SetActive(false);
    }

    /// <summary>
    /// Returns whether the tech tree's reflection chance deflects this hit. Unlike the evasion from expert items, it
    /// has no cooldown.
    /// </summary>
    static bool RollDeflection() => GameRandom.Range(0f, 100) < TechProgress.GetStrength(TechId.Deflection);

    /// <summary>
    /// Hits the ship with a blast. It is too large to evade, but the ship's protections against bullets apply.
    /// </summary>
    public void TakeBlast() => TakeHit(null, float.MaxValue);

    /// <summary>
    /// Handles a hit by an enemy bullet, or by something else if <paramref name="bullet"/> is null.
    /// </summary>
    /// <param name="size">Only small objects can be evaded or deflected.</param>
    public void TakeHit(EnemyBullet? bullet, float size)
    {
        if (bullet is { IsHarmless: true } || IsDead || BattleManager.IsDecided)
            return;
        if (Protection.IsInvulnerable || Protection.IsChargingFireball)
            return;
        bool canPierceShield = bullet is { CanPierceShield: true };
        if (Protection.IsActive && !canPierceShield)
        {
            SoundManager.SharedInstance.PlayEffect("shield-hit");
            return;
        }
        bool canDodge = size <= ProfileChangeLog.Settings.MaxDodgedBulletSize;
        if (canDodge && Cloak.IsEvading)
            return;
        if (canDodge && (RollDeflection() || BattleManager.Instance.Stats.EvasionChance.RollChance(factor: 1)))
            Cloak.Evade(EvadeSeconds, showText: true);
        else
            Die(forced: false);
    }
}
