using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The weapons of ship 14. Its pods and beak fire in a rhythm that speeds up with the power level. When the charge
/// meter is full, the main gun fires while the ship is cloaked.
/// </summary>
public partial class Spaceship14 : Component
{
    const float PassiveChargeGap = 0.1f;
    const float BeamGap = 0.07f;
    const float CloakFade = 0.5f;
    const float TurretGap = 0.9f;

    static Spaceship14? last;

    public static Spaceship14? instance => last is { IsActiveAndEnabled: true } ? last : null;

    public MGShipSkin? shipSkin;
    public Spaceship14Side[] sides = [];
    public ArcBar? progCharge;
    public ShipBeam? beam;
    public Transform? beak;

    /// <summary>Fires only in the evolved form.</summary>
    public Spaceship14EvoTurret? turret;

    /// <summary>Whether the beam of the main gun is active.</summary>
    public bool firingMain;
    public bool isIdle;

    /// <summary>Whether the wings can absorb bullets and the meter can charge.</summary>
    public bool isShieldEnabled = true;

    float _charge;
    float untilCharge;
    float untilBeam;
    float untilTurret;

    bool IsUI => shipSkin is { isUI: true };

    static PlayerController Ship => PlayerController.Instance;

    public float charge
    {
        get => _charge;
        set
        {
            _charge = Math.Clamp(value, 0, 1);
            if (IsUI)
                return;
            if (progCharge != null)
            {
                progCharge.GameObject.SetActive(_charge > 0);
                progCharge.progress = _charge;
            }
            if (_charge >= 1)
                FireMainGun();
        }
    }

    protected override void OnEnable()
    {
        last = this;
        firingMain = false;
        ShowBeam(false);
        Play(Rhythm.Fire);
        if (!IsUI && PlayerController.instanceExists)
            Ship.onShootBanned += SetIdle;
    }

    protected override void OnDisable()
    {
        if (!IsUI && PlayerController.instanceExists)
            Ship.onShootBanned -= SetIdle;
    }

    protected override void Update()
    {
        if (IsUI)
            PlayMenuAnimation(Time.UnscaledDelta);
        if (IsUI || !PlayerController.instanceExists)
            return;
        if (isShieldEnabled && IsDue(ref untilCharge, PassiveChargeGap))
            charge += UpdateProfileBehaviour.config.s14ch10th;
        // Banning the weapons does not stop the main gun of an evolved ship, and its beam would stay visible behind the
        // result screen.
        if (GameManager.IsDecided)
            MainGunStopDamage();
        if (Ship.GetShootBanned())
            return;
        UpdateRhythm(Time.Delta);
        if (firingMain && IsDue(ref untilBeam, BeamGap))
            Ship.Fire14_Main(-1, null);
        if (turret != null && Player.Instance.IsEvolving && IsDue(ref untilTurret, TurretGap))
            turret.Attack();
    }

    /// <summary>Counts a timer down. Returns true and restarts it when its time is up.</summary>
    static bool IsDue(ref float timeLeft, float interval)
    {
        timeLeft -= Time.Delta;
        if (timeLeft > 0)
            return false;
        timeLeft += interval;
        return true;
    }

    public void FireMainGun()
    {
        if (playing != Rhythm.MainGun && !Ship.GetShootBanned())
            Play(Rhythm.MainGun);
    }

    public void MainGunStartDamage()
    {
        firingMain = true;
        untilBeam = 0;
        ShowBeam(true);
        Player.Instance.TweenStartEvade(CloakFade);
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_MINI_5);
    }

    public void MainGunStopDamage()
    {
        if (!firingMain)
            return;
        firingMain = false;
        ShowBeam(false);
        Player.Instance.TweenStopEvade(CloakFade);
    }

    public void EmptyCharge() => Tween.Value(_charge, 0, 0.2f, value => charge = value, GameObject);

    void ShowBeam(bool isShown)
    {
        if (beam == null)
            return;
        if (isShown)
        {
            int level = Ship.tableLevel;
            beam.width = 1.1f + 0.07f * level;
            beam.muzzleSize = 1.1f + 0.05f * level;
            beam.arcRadius = 0.5f + 0.03f * level;
        }
        beam.GameObject.SetActive(isShown);
    }

    public void EnableShield() => isShieldEnabled = true;

    public void DisableShield() => isShieldEnabled = false;

    /// <summary>Stops the weapons while shooting is banned.</summary>
    public void SetIdle(bool isIdle)
    {
        if (this.isIdle == isIdle)
            return;
        this.isIdle = isIdle;
        if (!IsUI && (Ship.isPlayingTransAnim || Player.Instance.IsEvolving))
            return;
        if (isIdle)
        {
            MainGunStopDamage();
            foreach (Spaceship14Side side in sides)
                side.StopLaunchingMissiles();
        }
        Play(Rhythm.Fire);
    }
}
