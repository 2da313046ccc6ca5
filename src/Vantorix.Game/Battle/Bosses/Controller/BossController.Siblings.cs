using System.Collections;

namespace Vantorix.Game;

// A pair of bosses. When one dies, the survivor is either replaced by a stronger clone, or its grief makes it larger
// and faster.
public partial class BossController
{
    /// <summary>The other boss of the pair.</summary>
    public BossController? Sibling;

    /// <summary>Whether the other boss is dead, and this one has become stronger for it.</summary>
    public bool IsGrieving;

    /// <summary>Whether the other boss is dead, and a stronger clone is about to replace this one.</summary>
    public bool IsBeingReplaced;

    /// <summary>Whether the survivor is replaced by the clone, if there is one.</summary>
    public bool ShouldReplaceSurvivor = true;
    public GameObject? StrongerClone;

    // What grief does to the survivor.
    public float GriefAnimationSpeedBonus = 1;
    public float GriefBulletSpeedBonus = 0.5f;
    public float GriefTurnSpeedFactor = 2;
    public float GriefMoveSpeedFactor = 1.5f;
    public float GriefScale = 1.1f;

    /// <summary>Hue shift in degrees; null to keep the colours.</summary>
    public float? GriefHue;
    public string GriefSound = "boss-laugh";

    /// <summary>Called on the survivor.</summary>
    public virtual void OnSiblingDies(BossController deadSibling)
    {
        if (ShouldReplaceSurvivor && StrongerClone.Exists())
            StartRoutine(ReplaceByClone(deadSibling));
        else
            Grieve();
    }

    void Grieve()
    {
        // The death of the other boss is reported twice: when it begins, and when it is over.
        if (IsGrieving)
            return;
        IsGrieving = true;
        if (GriefHue is { } hue)
            Get<HueShifter>()?.FadeTo(hue);
        SoundManager.Instance.PlayEffect(GriefSound);
        ApplySpeedBonuses();
        if (turner != null)
            turner.SpeedFactor *= GriefTurnSpeedFactor;
        if (mover != null)
            mover.BaseSpeedFactor *= GriefMoveSpeedFactor;
        Transform.LocalScale *= GriefScale;
    }

    IEnumerator ReplaceByClone(BossController deadSibling)
    {
        const float DamageFactorMeanwhile = 0.5f;
        if (IsBeingReplaced)
            yield break;
        IsBeingReplaced = true;
        mover?.ReturnToStart();
        SetDamageTakenFactor(DamageFactorMeanwhile);
        yield return Wait.Seconds(1);
        if (!StrongerClone.Exists() || StrongerClone.GetInChildren<BossController>(inactive: true) is not { } clone)
            yield break;
        StrongerClone.Transform.SetParent(RemovalRoot.Transform.Parent);
        StrongerClone.Transform.Position = Vector2.Zero;
        clone.TakeOverFrom(this);
        StrongerClone.SetActive(true);
        // The clone grieves in its place.
        clone.OnSiblingDies(deadSibling);
        RemovalRoot.SetActive(false);
    }

    /// <summary>
    /// Makes this clone take over from the survivor. The clone dies as a whole, and no time limit ends its phases.
    /// </summary>
    void TakeOverFrom(BossController survivor)
    {
        CanPartsDie = false;
        CanCriticalPartsDie = true;
        AreHealthBarsHidden = true;
        PhaseTimeLimits = [];
        HasDroppedRematchShip = survivor.HasDroppedRematchShip;
        HasShoweredPowerUps = survivor.HasShoweredPowerUps;
        Transform.Position = survivor.Transform.Position;
        Transform.Rotation = survivor.Transform.Rotation;
        if (IsHealthPreset)
            SetFullHealth(survivor.MaxHealth);
        else
            Health = survivor.MaxHealth;
    }
}
