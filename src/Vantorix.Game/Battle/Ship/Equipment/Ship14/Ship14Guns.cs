using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The guns of ship 14. Its pods and beak fire in a rhythm that speeds up with the power level. When the charge
/// meter is full, the main gun fires while the ship is cloaked.
/// </summary>
public partial class Ship14Guns : Component
{
    const float PassiveChargeInterval = 0.1f;
    const float BeamHitInterval = 0.07f;
    const float CloakFadeSeconds = 0.5f;
    const float TurretInterval = 0.9f;

    static Ship14Guns? lastInstance;

    public static Ship14Guns? Instance => lastInstance is { IsActiveAndEnabled: true } ? lastInstance : null;

    public ShipSkin? Skin;
    public Ship14Pod[] Pods = [];
    public ArcBar? ChargeBar;
    public ShipBeam? MainBeam;
    public Transform? Beak;

    /// <summary>Fires only in the evolved form.</summary>
    public Ship14EvolveTurret? Turret;

    /// <summary>Whether the beam of the main gun is active.</summary>
    public bool IsFiringMainGun;

    /// <summary>Whether the wings can absorb bullets and the meter can charge.</summary>
    public bool CanAbsorbBullets = true;

    /// <summary>Whether the ship must not fire, as far as the guns have been told.</summary>
    bool isFiringBanned;
    float charge;
    float secondsToPassiveCharge;
    float secondsToBeamHit;
    float secondsToTurretShot;

    bool IsInMenu => Skin is { IsInMenu: true };

    static PlayerController Controller => PlayerController.Instance;
    internal static Ship14Weapon Weapon => Controller.Weapons.Get<Ship14Weapon>();

    /// <summary>The charge of the main gun, 0 to 1. As soon as it is full, the main gun fires.</summary>
    public float Charge
    {
        get => charge;
        set
        {
            charge = Math.Clamp(value, 0, 1);
            if (IsInMenu)
                return;
            if (ChargeBar != null)
            {
                ChargeBar.GameObject.SetActive(charge > 0);
                ChargeBar.Progress = charge;
            }
            if (charge >= 1)
                StartMainGunRhythm();
        }
    }

    protected override void OnEnable()
    {
        lastInstance = this;
        IsFiringMainGun = false;
        ShowBeam(false);
        Play(Rhythm.Fire);
        if (!IsInMenu && PlayerController.HasInstance)
            Controller.FiringBan.Checked += ApplyFiringBan;
    }

    protected override void OnDisable()
    {
        if (!IsInMenu && PlayerController.HasInstance)
            Controller.FiringBan.Checked -= ApplyFiringBan;
    }

    /// <summary>
    /// Switches the guns off when a firing ban begins, and restarts their rhythm when it ends. During a ban, <see
    /// cref="Update"/> does not advance the rhythm.
    /// </summary>
    void ApplyFiringBan(bool isBanned)
    {
        if (isFiringBanned == isBanned)
            return;
        isFiringBanned = isBanned;
        // For these ships, a ban is only a pause. Their beam stays on, and the rhythm goes on where it stopped.
        bool isOnlyPaused = Controller.IsTransforming || PlayerShip.Instance.IsEvolved;
        if (isOnlyPaused)
            return;
        if (isBanned)
        {
            StopMainBeam();
            foreach (Ship14Pod pod in Pods)
                pod.StopLaunchingMissiles();
        }
        Play(Rhythm.Fire);
    }

    protected override void Update()
    {
        if (IsInMenu)
            PlayMenuAnimation(Time.UnscaledDelta);
        if (IsInMenu || !PlayerController.HasInstance)
            return;
        if (CanAbsorbBullets && CountDownExactly(ref secondsToPassiveCharge, PassiveChargeInterval))
            Charge += OperatorRules.Current.Ship14ChargePerTenthSecond;
        // A firing ban does not switch off the beam of an evolved ship. It would stay visible behind the result screen.
        if (BattleManager.IsDecided)
            StopMainBeam();
        if (Controller.FiringBan.IsActive)
            return;
        UpdateRhythm(Time.Delta);
        if (IsFiringMainGun && CountDownExactly(ref secondsToBeamHit, BeamHitInterval))
            Weapon.FireMainBeam();
        bool hasTurret = Turret != null && PlayerShip.Instance.IsEvolved;
        if (hasTurret && CountDownExactly(ref secondsToTurretShot, TurretInterval))
            Turret!.Fire();
    }

    /// <summary>
    /// Counts a timer down. Returns true and restarts it when its time is up. If that is noticed late, the next
    /// interval is shorter by as much, so that the average is exact.
    /// </summary>
    static bool CountDownExactly(ref float secondsLeft, float interval)
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft > 0)
            return false;
        secondsLeft += interval;
        return true;
    }

    public void StartMainGunRhythm()
    {
        if (currentRhythm != Rhythm.MainGun && !Controller.FiringBan.IsActive)
            Play(Rhythm.MainGun);
    }

    public void StartMainBeam()
    {
        IsFiringMainGun = true;
        secondsToBeamHit = 0;
        ShowBeam(true);
        PlayerShip.Instance.Cloak.Start(CloakFadeSeconds);
        SoundManager.Instance.PlayEffect(Sounds.ThunderDroneShot);
    }

    public void StopMainBeam()
    {
        if (!IsFiringMainGun)
            return;
        IsFiringMainGun = false;
        ShowBeam(false);
        PlayerShip.Instance.Cloak.End(CloakFadeSeconds);
    }

    public void EmptyCharge() => Tween.Value(charge, 0, 0.2f, value => Charge = value, GameObject);

    void ShowBeam(bool isShown)
    {
        if (MainBeam == null)
            return;
        if (isShown)
        {
            int power = Controller.Power.TableLevel;
            MainBeam.Width = 1.1f + 0.07f * power;
            MainBeam.MuzzleSize = 1.1f + 0.05f * power;
            MainBeam.ArcRadius = 0.5f + 0.03f * power;
        }
        MainBeam.GameObject.SetActive(isShown);
    }

    public void EnableAbsorption() => CanAbsorbBullets = true;

    public void DisableAbsorption() => CanAbsorbBullets = false;
}
