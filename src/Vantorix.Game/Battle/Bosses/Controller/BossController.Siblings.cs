using System.Collections;

namespace Vantorix.Game;

// A pair of bosses: when one dies, the other becomes enraged, or is replaced by a stronger clone.
public partial class BossController
{
    /// <summary>The other boss of the pair.</summary>
    public BossController? Sibling;

    /// <summary>Whether this is the survivor, enraged by the death of the other.</summary>
    public bool IsGrieving;

    /// <summary>Whether this is the survivor, and makes room for its clone.</summary>
    public bool IsBeingReplaced;

    /// <summary>Whether the survivor is replaced by its clone, if there is one, instead of becoming enraged.</summary>
    public bool ShouldReplaceSurvivor = true;
    public GameObject? StrongerClone;

    /// <summary>Animator state that an enraged survivor plays.</summary>
    public string GriefState = "";

    /// <summary>Animator state that a survivor plays while it makes room for its clone.</summary>
    public string ReplacementState = "";
    public float GriefAnimationSpeedBonus = 1;
    public float GriefBulletSpeedBonus = 0.5f;
    public ParticleSystem? GriefStartEffect;
    public List<ParticleSystem> GriefTrails = [];
    public Color GriefTrailColor;
    public string GriefSound = "boss-laugh";
    public float GriefScale = 1.1f;

    /// <summary>Health of the clone, as a multiple of the survivor's.</summary>
    public float CloneHealthFactor = 1;
    public float GriefTurnSpeedFactor = 2;
    public float GriefMoveSpeedFactor = 1.5f;

    /// <summary>Called on the survivor.</summary>
    public virtual void OnSiblingDies(BossController deadSibling)
    {
        if (ShouldReplaceSurvivor && StrongerClone.IsAlive())
            StartRoutine(ReplaceByClone(deadSibling));
        else
            Grieve();
    }

    /// <summary>
    /// Enrages the survivor. Runs once, although the death is reported both when it begins and when it is over.
    /// </summary>
    void Grieve()
    {
        if (IsGrieving)
            return;
        IsGrieving = true;
        if (GriefState != "")
            BodyAnimator?.Play(GriefState);
        GriefStartEffect?.Play();
        Get<HueShifter>()?.FadeToPreset(0);
        SoundManager.Instance.PlayEffect(GriefSound);
        GriefTrails.ForEach(trail => trail.StartColor = GriefTrailColor);
        SetAnimationSpeedFactor(CurrentFactor);
        SetBulletSpeedFactor(CurrentFactor);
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
        if (ReplacementState != "")
            BodyAnimator?.Play(ReplacementState);
        EventReceiver?.OnReturnToStart(0);
        SetDamageTakenFactor(DamageFactorMeanwhile);
        yield return Wait.Seconds(1);
        if (!StrongerClone.IsAlive() || StrongerClone.GetInChildren<BossController>(inactive: true) is not { } clone)
            yield break;
        StrongerClone.Transform.SetParent(RemovalRoot.Transform.Parent);
        StrongerClone.Transform.Position = Vector2.Zero;
        clone.TakeOverFrom(this, Battle is { IsBossRush: true } ? 1 : CloneHealthFactor);
        StrongerClone.SetActive(true);
        clone.OnSiblingDies(deadSibling);
        RemovalRoot.SetActive(false);
    }

    /// <summary>
    /// Makes this clone take over from the survivor. The clone dies as a whole, and no time limit ends its phases.
    /// </summary>
    void TakeOverFrom(BossController survivor, float healthFactor)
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
            SetFullHp(survivor.MaxHp * healthFactor);
        else
            Hp = survivor.MaxHp * healthFactor;
    }
}
