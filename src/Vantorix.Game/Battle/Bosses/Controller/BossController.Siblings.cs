using System.Collections;

namespace Vantorix.Game;

// A pair of bosses: when one dies, the other becomes enraged, or is replaced by a stronger clone.
public partial class BossController
{
    public BossController? Sibling;
    public bool IsGrieving;
    public bool IsBeingReplaced;

    /// <summary>Whether the survivor is replaced by its clone.</summary>
    public bool ShouldReplaceSurvivor = true;
    public GameObject? StrongerClone;
    public string GriefState = "";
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
        SetAnimationSpeedFactor(0);
        SetBulletSpeedFactor(-1);
        if (turner != null)
            turner.SpeedFactor *= GriefTurnSpeedFactor;
        if (mover != null)
            mover.BaseSpeedFactor *= GriefMoveSpeedFactor;
        Transform.LocalScale *= GriefScale;
    }

    IEnumerator ReplaceByClone(BossController deadSibling)
    {
        if (IsBeingReplaced)
            yield break;
        IsBeingReplaced = true;
        if (ReplacementState != "")
            BodyAnimator?.Play(ReplacementState);
        EventReceiver?.OnReturnToStart(0);
        SetDamageTakenFactor(0.5f);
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
    /// Makes the clone take over from the survivor. It dies as a whole, and no time limit ends its phases.
    /// </summary>
    void TakeOverFrom(BossController survivor, float healthMult)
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
            SetFullHp(survivor.MaxHp * healthMult);
        else
            Hp = survivor.MaxHp * healthMult;
    }
}
