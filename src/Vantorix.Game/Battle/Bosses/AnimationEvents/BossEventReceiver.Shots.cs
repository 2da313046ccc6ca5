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

    /// <summary>Rounds of the main attack after which another one may follow, and after which it must.</summary>
    public int[] MainAttackRoundsRange = [1, 2];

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
            Boss?.Kick(from: 0.2f, to: 0, seconds: 0.15f);
        else
            Boss?.ShowRecoil();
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

    /// <summary>
    /// Called when a round of the main attack, or another attack, is over. Decides whether a special one follows.
    /// </summary>
    public void OnAttackFinished(string text = "")
    {
        if (Boss is not { CanSwitchAttacks: true } boss || IsClipOfEarlierPhase(boss))
            return;
        boss.MainAttackRounds++;
        if (boss.IsJumping || boss.Trick is { IsAttacking: true })
            return;
        if (!ShouldSwitchAttack(boss))
            return;
        boss.MainAttackRounds = 0;
        if (boss.Trick?.TryStart() != true)
            boss.PlayAttack(BossController.AttackFromBag);
    }

    /// <summary>
    /// Whether the current clip belongs to an earlier phase. Also true if no clip with a phase in its name is playing.
    /// </summary>
    static bool IsClipOfEarlierPhase(BossController boss)
    {
        // The phase is the second letter, as in "P1_S0".
        string clip = boss.CurrentClipName;
        if (clip.Length < 2)
            return true;
        bool hasPhase = int.TryParse(clip.AsSpan(1, 1), NumberStyles.None, CultureInfo.InvariantCulture, out int phase);
        return !hasPhase || phase < boss.CurrentPhase;
    }

    bool ShouldSwitchAttack(BossController boss)
    {
        if (!BattleManager.IsPlaying || boss.CurrentPhase >= boss.AvailableAttacksByPhase.Count)
            return false;
        bool hasOtherAttacks = boss.AvailableAttacksByPhase[boss.CurrentPhase].Count >= 2;
        if (!hasOtherAttacks)
            return false;
        int minRounds = MainAttackRoundsRange[0];
        int maxRounds = MainAttackRoundsRange[1];
        if (boss.MainAttackRounds >= maxRounds || HasLostMainAttack(boss))
            return true;
        return boss.MainAttackRounds >= minRounds && boss.MainAttackEndChance > GameRandom.Fraction;
    }

    /// <summary>Whether all parts that fire in the main attack are dead. False if none are registered for it.</summary>
    static bool HasLostMainAttack(BossController boss) =>
        boss.MainAttackPartsByPhase.TryGetValue(boss.CurrentPhase, out List<BossPart>? parts) && parts.Count == 0;

    /// <summary>Called when the main attack starts. Ends it at once if no part is left to fire.</summary>
    public void OnMainAttackStart()
    {
        if (Boss is not { } boss)
            return;
        boss.IsHeldInPlace = false;
        if (HasLostMainAttack(boss))
            OnAttackFinished();
    }

    public void OnHoldInPlace(int isOn)
    {
        if (Boss != null)
            Boss.IsHeldInPlace = isOn > 0;
    }

    public void OnSendTrap() => Boss?.SendTrap();

    public void OnSetShieldActive(int isOn) => Boss?.SetShieldActive(isOn > 0);

    public void OnSetDamageTakenFactor(float factor) => Boss?.SetDamageTakenFactor(factor);

    public void OnDeathAnimationEnd() => Boss?.KillWithoutAnimation();

    public void OnSetShipCanFire(int isOn)
    {
        if (TheShip.Controller is { } ship)
            ship.IsWeaponDisabledByBoss = isOn == 0;
    }
}
