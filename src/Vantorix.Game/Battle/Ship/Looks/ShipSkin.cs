using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One skin of a ship: its sprites, flames, muzzle flash and lasers, and its evolved form.
/// </summary>
public partial class ShipSkin : Component
{
    static ShipSkin? lastActivated;

    public static ShipSkin? LastActivated => lastActivated.Exists() ? lastActivated : null;

    public int Ship = 1;

    /// <summary>0 for the ship's default skin.</summary>
    public int SkinIndex;

    /// <summary>Whether the ship is shown on a menu screen instead of fighting.</summary>
    public bool IsInMenu;

    /// <summary>Whether the animator may only play its idle animation.</summary>
    public bool IsIdleOnly;
    public ParticleSystem? MuzzleFlash;
    public Animator? Animator;
    public List<GameObject> LaserObjects = [];
    public List<ShipBeam> Beams = [];

    /// <summary>Seconds between the start of the outro animation and the ship's departure.</summary>
    public float OutroDelay = 0.5f;
    public bool HasActiveLasers = true;

    public readonly VariantSprites VariantSprites;

    readonly List<Animator> animators = [];

    /// <summary>All opaque parts. Lights and flames do not belong to them.</summary>
    readonly List<Renderer> hull = [];
    Tween? flashFade;
    float whiteness;

    public ShipSkin() => VariantSprites = new VariantSprites(this);

    public int EvolveStage => BattleEquipment.EvolveStages[Ship];

    protected override void Wake()
    {
        if (IsInMenu)
            SetLasersActive(false);
        GameObject.GetAllInChildren(animators, inactive: true);
        GameObject.GetAllInChildren(hull, inactive: true);
        hull.RemoveAll(static part => part.Additive);
        Body ??= Transform;
    }

    protected override void Start()
    {
        SetAnimatorParameters();
        if (!IsInMenu && BattleManager.HasInstance && BattleManager.Instance.FlightPhase <= FlightPhase.FlyingIn)
            StartRoutine(WaitForFlyIn());
    }

    protected override void OnEnable()
    {
        lastActivated = this;
        SetAnimatorParameters();
        if (!IsInMenu && BattleManager.HasInstance)
            SetLasersActive(BattleManager.Instance.FlightPhase > FlightPhase.FlyingIn);
        Whiteness = 0;
        if (Costume > 0)
            ApplyCostume();
        SetEvolvedLook(IsAlreadyEvolved);
        if (IsAlreadyEvolved)
            Body!.LocalScale = new Vector2(EvolvedScale);
        RefreshEvolveGlow();
    }

    void SetAnimatorParameters()
    {
        if (Animator == null)
            return;
        if (Animator.HasParameter("IsUI"))
            Animator.SetBool("IsUI", IsInMenu);
        if (Animator.HasParameter("IdleOnly"))
            Animator.SetBool("IdleOnly", IsIdleOnly);
    }

    /// <summary>Keeps lasers and animations off until the ship has flown in.</summary>
    IEnumerator WaitForFlyIn()
    {
        SetLasersActive(false);
        foreach (Animator animator in animators)
            animator.Enabled = false;
        while (BattleManager.Instance.FlightPhase <= FlightPhase.FlyingIn)
            yield return null;
        PlayIntro(forced: false);
    }

    /// <summary>Starts the skin's animations.</summary>
    /// <param name="forced">Whether to play the intro even if the ship has already flown in.</param>
    /// <param name="flashSeconds">
    /// Duration of a fade to white if it is positive, or of a fade from white if it is negative; 0 for neither.
    /// </param>
    public virtual void PlayIntro(bool forced, float flashSeconds = 0, Action? onFlashEnd = null)
    {
        if (forced)
            GetInChildren<Animator>()?.Play("Intro_2");
        foreach (Animator animator in animators)
            animator.Enabled = true;
        if (flashSeconds > 0)
        {
            FadeWhiteness(from: 0, to: 1, flashSeconds, Ease.InQuad, onFlashEnd);
        }
        else if (flashSeconds < 0)
        {
            FadeWhiteness(from: 1, to: 0, -flashSeconds, Ease.OutQuad, onFlashEnd);
        }
        else
        {
            flashFade?.Stop();
            Whiteness = 0;
        }
    }

    /// <summary>How white the ship is, 0 to 1.</summary>
    public float Whiteness
    {
        get => whiteness;
        set
        {
            whiteness = value;
            foreach (Renderer part in hull)
                part.Effects.Flash = value;
        }
    }

    void FadeWhiteness(float from, float to, float seconds, Ease ease, Action? onComplete = null)
    {
        flashFade?.Stop();
        flashFade = Tween.Value(from, to, seconds, value => Whiteness = value, GameObject).Ease(ease);
        if (onComplete != null)
            flashFade.OnComplete(onComplete);
    }

    /// <summary>Plays the skin's outro, and returns whether it has one.</summary>
    public bool TryPlayOutro()
    {
        if (Animator == null || !Animator.HasState("Outro"))
            return false;
        Animator.Play("Outro");
        return true;
    }

    public void SetLasersActive(bool isOn)
    {
        if (HasActiveLasers == isOn)
            return;
        HasActiveLasers = isOn;
        foreach (GameObject laser in LaserObjects)
            laser.SetActive(isOn);
    }

    public void SetAnimationSpeed(float speed)
    {
        foreach (Animator animator in animators)
            animator.Speed = speed;
    }
}
