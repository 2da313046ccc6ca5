using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One skin of a ship: its sprites, flames, muzzle flash and lasers, its evolved form, and its explosion.
/// </summary>
public partial class MGShipSkin : Component
{
    static MGShipSkin? last;

    /// <summary>The skin that was activated last.</summary>
    public static MGShipSkin? instance => last.IsAlive() ? last : null;

    /// <summary>Zero-based indices of the ship and of its skin.</summary>
    public int shipIndex;
    public int skinIndex;

    /// <summary>Whether the ship is shown on a menu screen, and whether its animator may only idle.</summary>
    public bool isUI;
    public bool idleOnly;
    public ParticleSystem? muzzle;
    public Animator? anim;
    public List<GameObject> laserContainers = [];
    public List<ShipBeam> beams = [];

    /// <summary>Seconds between the start of the outro animation and the ship's departure.</summary>
    public float outroDelay = 0.5f;
    public bool isLasersActivated = true;

    readonly List<Animator> anims = [];
    readonly List<Renderer> hull = [];
    Tween? twnFlash;
    float flashMult;

    public int evolveLevel => ItemManager.evolveLevel[shipIndex];

    protected override void Wake()
    {
        if (isUI)
            ActivateLasers(false);
        GameObject.GetAllInChildren(anims, inactive: true);
        GameObject.GetAllInChildren(hull, inactive: true);
        hull.RemoveAll(static r => r.Additive);
        body ??= Transform;
    }

    protected override void Start()
    {
        SetAnimatorParameters();
        if (!isUI && GameManager.hasInstance && GameManager.Instance.countMove <= ShipPhase.FlyingIn)
            StartRoutine(WaitForFlyIn());
    }

    protected override void OnEnable()
    {
        last = this;
        SetAnimatorParameters();
        if (!isUI && GameManager.hasInstance)
            ActivateLasers(GameManager.Instance.countMove > ShipPhase.FlyingIn);
        foreach (GameObject part in deactivateOnExplode)
            part.SetActive(true);
        FlashMult = 0;
        if ((othersCostume ?? Costumes.EquippedCostume(shipIndex + 1)) > 0)
            SetCostume();
        ShowEvolved(IsEvolvedAlready);
        if (IsEvolvedAlready)
            body!.LocalScale = new Vector2(EvolvedScale);
        RefreshEvolveGlow();
    }

    void SetAnimatorParameters()
    {
        if (anim == null)
            return;
        if (anim.HasParameter("IsUI"))
            anim.SetBool("IsUI", isUI);
        if (anim.HasParameter("IdleOnly"))
            anim.SetBool("IdleOnly", idleOnly);
    }

    /// <summary>Keeps lasers and animations off until the ship has flown in.</summary>
    IEnumerator WaitForFlyIn()
    {
        ActivateLasers(false);
        foreach (Animator animator in anims)
            animator.Enabled = false;
        while (GameManager.Instance.countMove <= ShipPhase.FlyingIn)
            yield return null;
        PlayIntro(false, 0, null);
    }

    /// <summary>
    /// Starts the skin's animations. A positive duration fades a white flash in, a negative one fades it out.
    /// </summary>
    public virtual void PlayIntro(bool forced, float flashDur, Action? onFlashEnd)
    {
        if (forced)
            GetInChildren<Animator>()?.Play("Intro_2");
        foreach (Animator animator in anims)
            animator.Enabled = true;
        if (flashDur == 0)
        {
            twnFlash?.Kill();
            FlashMult = 0;
            return;
        }
        if (flashDur > 0)
            Flash(0, 1, flashDur, Ease.InQuad, onFlashEnd);
        else
            Flash(1, 0, -flashDur, Ease.OutQuad, onFlashEnd);
    }

    /// <summary>How white the ship is, 0 to 1.</summary>
    public float FlashMult
    {
        get => flashMult;
        set
        {
            flashMult = value;
            foreach (Renderer part in hull)
                part.Effects.Flash = value;
        }
    }

    void Flash(float from, float to, float seconds, Ease ease, Action? onComplete = null)
    {
        twnFlash?.Kill();
        twnFlash = Tween.Value(from, to, seconds, value => FlashMult = value, GameObject).Ease(ease);
        if (onComplete != null)
            twnFlash.OnComplete(onComplete);
    }

    public bool PlayOutro()
    {
        if (anim == null || !anim.HasState("Outro"))
            return false;
        anim.Play("Outro");
        return true;
    }

    public void ActivateLasers(bool isOn)
    {
        if (isLasersActivated == isOn)
            return;
        isLasersActivated = isOn;
        foreach (GameObject laser in laserContainers)
            laser.SetActive(isOn);
    }

    public void SetSpeed(float speed)
    {
        foreach (Animator animator in anims)
            animator.Speed = speed;
    }

    /// <summary>
    /// Override point for skins that pass their own equipment to the player's ship. Does nothing by default.
    /// </summary>
    public virtual void SetSkinProps() { }
}
