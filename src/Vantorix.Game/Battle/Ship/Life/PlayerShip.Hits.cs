namespace Vantorix.Game;

/// <summary>
/// Hits on the ship, from the contact to the death. A hit has no effect if the ship is protected or evades it.
/// </summary>
public partial class PlayerShip
{
    const float EvadeSeconds = 1;
    const float PoisonEffectSeconds = 2.5f;
    const string PoisonTag = "Poison";
    const string EnemyShieldTag = "EnemyShield";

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
        if (contact.Tag == PoisonTag && !Protection.IsActive)
            TakePoison();
        if (contact.Tag is not (ContactTags.DeadlyToShip or EnemyShieldTag))
            return;
        StrikingObject = contact.Object;
        if (contact.Tag == ContactTags.DeadlyToShip)
            StrikingBullet = contact.Object.GetInChildren<EnemyBullet>(inactive: true);
        TakeHit(StrikingBullet, GetSizeForEvasion(contact.OtherCollider));
        // Heat or a blast may kill the ship later, and this hit must not be shown as the cause.
        if (!IsDead)
            ClearLastHit();
    }

    /// <summary>Returns the average of width and height; 0 if the ship can evade objects of any size.</summary>
    static float GetSizeForEvasion(Collider striking)
    {
        if (OperatorRules.Current.MaxDodgedBulletSize <= 0)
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
        SoundManager.Instance.PlayEffect(Sounds.BrokenGun);
        CancelCalls(nameof(HidePoisonEffect));
        CallLater(nameof(HidePoisonEffect), PoisonEffectSeconds);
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
    /// Returns whether the ship evades this hit by chance. The chances of the tech tree and of expert items count
    /// separately, and only the latter have a cooldown.
    /// </summary>
    static bool RollEvasion()
    {
        bool hasTechEvaded = GameRandom.Range(0f, 100) < TechProgress.GetStrength(TechId.Deflection);
        return hasTechEvaded || BattleManager.Instance.Stats.EvasionChance.RollChance(factor: 1);
    }

    /// <summary>
    /// Hits the ship with a blast. It is too large to evade, but the ship's protections against bullets apply.
    /// </summary>
    public void TakeBlast() => TakeHit(null, float.MaxValue);

    /// <summary>
    /// Handles a hit by an enemy bullet, or by something else if <paramref name="bullet"/> is null.
    /// </summary>
    /// <param name="size">The ship can only evade small objects.</param>
    public void TakeHit(EnemyBullet? bullet, float size)
    {
        if (bullet is { IsHarmless: true } || IsDead || BattleManager.IsDecided)
            return;
        if (Protection.IsInvulnerable || Protection.IsChargingFireball)
            return;
        bool canPierceShield = bullet is { CanPierceShield: true };
        if (Protection.IsActive && !canPierceShield)
        {
            SoundManager.Instance.PlayEffect("hit-own-shield");
            return;
        }
        bool canEvade = size <= OperatorRules.Current.MaxDodgedBulletSize;
        if (canEvade && Cloak.IsEvading)
            return;
        if (canEvade && RollEvasion())
            Cloak.Evade(EvadeSeconds, showText: true);
        else
            Die(forced: false);
    }
}
