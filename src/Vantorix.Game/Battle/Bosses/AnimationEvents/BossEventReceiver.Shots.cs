using System.Globalization;

namespace Vantorix.Game;

// Animation events that fire the guns, and the decision about what follows an attack.
public partial class BossEventReceiver
{
    /// <summary>Shots that clips fire by the name of their object; all those below the root if unset.</summary>
    public List<BaseShot> Shots = [];

    /// <summary>Guns that clips start by the name of their object; all those below the root if unset.</summary>
    public List<PatternGun> Guns = [];
    public List<BaseShot> StrongRecoilShots = [];

    /// <summary>Names of the shots that may fire during a jump.</summary>
    public List<string> JumpShotNames = [];

    /// <summary>Sound of shots that have none of their own.</summary>
    public string DefaultShotSound = "boss-shot";

    public readonly Dictionary<string, BaseShot> ShotsByName = [];
    public readonly Dictionary<string, PatternGun> GunsByName = [];

    /// <summary>Finds shots and guns, so that clips can fire them by name, and gives silent shots a sound.</summary>
    void RegisterShots()
    {
        if (Shots.Count == 0)
            Shots = Root!.GameObject.GetAllInChildren<BaseShot>(inactive: true);
        if (Guns.Count == 0)
            Guns = Root!.GameObject.GetAllInChildren<PatternGun>(inactive: true);
        foreach (BaseShot shot in Shots.Where(static shot => shot.ShotSound == ""))
        {
            shot.ShotSound = DefaultShotSound;
            shot.ShotSoundVolume = 0.7f;
            shot.MinShotSoundInterval = 0.12f;
        }
        IndexByName(Shots, ShotsByName);
        IndexByName(Guns, GunsByName);

        static void IndexByName<T>(List<T> components, Dictionary<string, T> byName)
            where T : Component
        {
            foreach (T component in components)
            {
                string name = component.GameObject.Name;
                if (!byName.TryAdd(name, component))
                    Log.Error($"A boss has two {typeof(T).Name}s with the name {name}");
            }
        }
    }

    /// <summary>Fires a shot once, and shows the recoil of the boss.</summary>
    public void OnFire(string shotName)
    {
        bool isJumpInTheWay = Boss is { IsJumping: true } && !JumpShotNames.Contains(shotName);
        if (!BattleManager.IsPlaying || Boss is { Trick.IsAttacking: true } || isJumpInTheWay)
            return;
        if (!ShotsByName.TryGetValue(shotName, out BaseShot? shot) || !shot.Exists() || !shot.GameObject.IsActive)
            return;
        shot.FireShot();
        if (StrongRecoilShots.Contains(shot))
            Boss?.Recoil?.Kick(from: 0.2f, to: 0, seconds: 0.15f);
        else if (Boss is { Stun.IsActive: false, IsPlayingDeathAnimation: false })
            Boss.Recoil?.Show();
    }

    /// <summary>Starts a gun, which goes on shooting until it is stopped.</summary>
    public void OnFireGun(string gunName)
    {
        if (CanAct && GunsByName.TryGetValue(gunName, out PatternGun? gun) && gun.Exists() && gun.GameObject.IsActive)
            gun.StartShooting();
    }

    public void OnStopGun(string gunName) => GunsByName.GetValueOrDefault(gunName)?.StopShooting();

    public void OnStopShot(string shotName)
    {
        if (!ShotsByName.TryGetValue(shotName, out BaseShot? shot) || !shot.Exists())
            return;
        shot.StopAllRoutines();
        shot.IsPatternRunning = false;
    }

    public virtual void FireShot(BaseShot? shot)
    {
        if (CanAct && shot is { GameObject.IsActive: true })
            shot.FireShot();
    }

    public void OnMainAttackStart() => Boss?.Attacks.OnMainAttackStart();

    /// <summary>Called when a round of the main attack, or another attack, is over.</summary>
    public void OnAttackFinished() => Boss?.Attacks.OnAttackFinished();

    public void OnHoldInPlace(int isOn)
    {
        if (Boss != null)
            Boss.IsHeldInPlace = isOn > 0;
    }

    public void OnSendTrap() => Boss?.Get<BossTraps>()?.SendTrap();

    public void OnSetShieldActive(int isOn) => Boss?.Get<BossShield>()?.SetActive(isOn > 0);

    public void OnSetDamageTakenFactor(float factor) => Boss?.SetDamageTakenFactor(factor);

    public void OnDeathAnimationEnd() => Boss?.KillWithoutAnimation();

    public void OnSetShipCanFire(int isOn)
    {
        if (TheShip.Controller is { } ship)
            ship.FiringBan.IsDisabledByBoss = isOn == 0;
    }
}
