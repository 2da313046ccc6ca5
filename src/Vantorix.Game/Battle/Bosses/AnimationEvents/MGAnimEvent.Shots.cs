using System.Globalization;

namespace Vantorix.Game;

// Animation events that fire the guns, and the decision about what follows a shot.
public partial class MGAnimEvent
{
    /// <summary>Shots, which clips fire by the name of their object; all those below the root if unset.</summary>
    public List<SkarvelBaseShot> baseShots = [];
    public List<SkarvelShotCtrl> shotCtrls = [];

    /// <summary>Shots with a strong recoil.</summary>
    public List<SkarvelBaseShot> shakingShots = [];

    /// <summary>Names of the shots that may fire during a jump.</summary>
    public List<string> jumpingShotIds = [];

    /// <summary>Sound of shots that have none of their own.</summary>
    public string acShot = "boss-shot";

    /// <summary>Number of main-shot rounds after which another shot may follow, and after which it must.</summary>
    public int[] idleRange = [1, 2];

    public readonly Dictionary<string, SkarvelBaseShot> dicBaseShots = [];
    public readonly Dictionary<string, SkarvelShotCtrl> dicShotCtrls = [];

    void RegisterShots()
    {
        if (baseShots.Count == 0)
            baseShots = root!.GameObject.GetAllInChildren<SkarvelBaseShot>(inactive: true);
        if (shotCtrls.Count == 0)
            shotCtrls = root!.GameObject.GetAllInChildren<SkarvelShotCtrl>(inactive: true);
        foreach (SkarvelBaseShot shot in baseShots.Where(static shot => shot is { shotAudioClip: "", shotAudio: null }))
        {
            shot.shotAudioClip = acShot;
            shot.shotAudioVolume = 0.7f;
            shot.shotAudioMinGap = 0.12f;
        }
        IndexByName(baseShots, dicBaseShots);
        IndexByName(shotCtrls, dicShotCtrls);

        static void IndexByName<T>(List<T> components, Dictionary<string, T> byName)
            where T : Component
        {
            foreach (T component in components)
            {
                string name = component.GameObject.Name;
                if (!byName.TryAdd(name, component))
                    Log.Error($"ERROR: Duplicated {typeof(T).Name} name: {name}");
            }
        }
    }

    public void OnFire(string shotName)
    {
        if (
            !GameManager.isPlaying
            || owner is { trick.IsAttacking: true }
            || !dicBaseShots.TryGetValue(shotName, out SkarvelBaseShot? shot)
        )
            return;
        if (
            (owner is { isJumping: true } && !jumpingShotIds.Contains(shotName))
            || !shot.IsAlive()
            || !shot.GameObject.Active
        )
            return;
        shot.Shot();
        if (shakingShots.Contains(shot))
            owner?.ShakeOnce(0.2f, 0, 0.15f);
        else
            owner?.ShowRecoil();
    }

    public void OnFireGroup(string ctrlName)
    {
        if (
            canAct
            && dicShotCtrls.TryGetValue(ctrlName, out SkarvelShotCtrl? gun)
            && gun.IsAlive()
            && gun.GameObject.Active
        )
            gun.StartShotRoutine();
    }

    public void OnStopFireGroup(string ctrlName) => dicShotCtrls.GetValueOrDefault(ctrlName)?.StopShotRoutine();

    public void OnStopShot(string shotName)
    {
        if (!dicBaseShots.TryGetValue(shotName, out SkarvelBaseShot? shot) || !shot.IsAlive())
            return;
        shot.StopAllRoutines();
        shot._Shooting = false;
    }

    public virtual void OnFireShot(SkarvelBaseShot? shot)
    {
        if (canAct && shot is { GameObject.Active: true })
            shot.Shot();
    }

    public virtual void OnFirePath(string path) => OnFireShot(GetShot(path));

    public SkarvelBaseShot? GetShot(string path) => ComponentAt<SkarvelBaseShot>(path);

    /// <summary>
    /// Called when a round of the main shot, or another shot, is over. Decides whether another shot follows.
    /// </summary>
    public void OnShotTypeEnd(string text = "")
    {
        if (owner is not { actionsEnabled: true } boss || IsOfOldPhase(boss))
            return;
        boss.mainShotCount++;
        if (boss.isJumping || boss.trick is { IsAttacking: true })
            return;
        if (ShouldSwitchShot(boss))
        {
            boss.mainShotCount = 0;
            if (boss.trick?.TryStart() == true)
                return;
            boss.SwitchShotType(-1, "");
        }
        else if (boss.manualMainShot)
        {
            boss.SwitchShotType(0, "_Pre");
        }
    }

    /// <summary>
    /// Whether the current clip belongs to an earlier phase. Also true if no clip with a phase in its name is playing.
    /// </summary>
    static bool IsOfOldPhase(MGBossController boss)
    {
        string clip = boss.currentClipName;
        return clip.Length < 2
            || !int.TryParse(clip.AsSpan(1, 1), NumberStyles.None, CultureInfo.InvariantCulture, out int phase)
            || phase < boss.currentPhase;
    }

    bool ShouldSwitchShot(MGBossController boss)
    {
        if (
            !GameManager.isPlaying
            || boss.currentPhase >= boss.listPhaseShots.Count
            || boss.listPhaseShots[boss.currentPhase].Count < 2
        )
            return false;
        if (boss.mainShotCount >= idleRange[1] || HasLostMainShot(boss))
            return true;
        return boss.mainShotCount >= idleRange[0] && boss.switchShotChance > Rng.Value;
    }

    /// <summary>Whether all parts that fire the main shot are dead. False if none are registered for it.</summary>
    static bool HasLostMainShot(MGBossController boss) =>
        boss.phaseMainShots.TryGetValue(boss.currentPhase, out List<MGBaseModule>? parts) && parts.Count == 0;

    /// <summary>Called when the main shot starts. Ends it at once if no part is left to fire it.</summary>
    public void OnMainShotStart()
    {
        if (owner is not { } boss)
            return;
        boss.isUsingBeam = false;
        if (HasLostMainShot(boss))
            OnShotTypeEnd();
    }

    public void OnUseBeam(int isOn)
    {
        if (owner != null)
            owner.isUsingBeam = isOn > 0;
    }

    public void OnUsePvpSkill() => owner?.UsePvpSkill();

    public void OnShotSwitchTo() => owner?.asShotSwitch?.Play();

    public void OnShotSwitchBack() => owner?.asShotSwitchBack?.Play();

    public void OnEngageShield(int isOn) => owner?.EngageShield(isOn > 0);

    public void OnSetDmgTakenMult(float mult) => owner?.SetDmgTakenMult(mult);

    public void OnForceKill() => owner?.ForceKill();

    public void OnActivatePlayerWeapon(int isOn)
    {
        if (TheShip.Controller is { } ship)
            ship.shootBanned = isOn == 0;
    }
}
