using System.Collections;

namespace Vantorix.Game;

// A pair of bosses: when one dies, the other becomes enraged, or is replaced by a stronger clone.
public partial class MGBossController
{
    public MGBossController? sibling;
    public bool isGriefing;
    public bool griefed;

    /// <summary>Whether the survivor is replaced by its clone.</summary>
    public bool grief_restoration = true;
    public GameObject? grief_clone;
    public string grief_animId = "";
    public string animPreGriefId = "";
    public float grief_animSpdIncr = 1;
    public float grief_bulletSpdIncr = 0.5f;
    public ParticleSystem? grief_fxStart;
    public List<ParticleSystem> grief_fxTrails = [];
    public Color grief_fxTrailColor;
    public string grief_sound = "boss-laugh";
    public float grief_scale = 1.1f;

    /// <summary>Health of the clone, as a multiple of the survivor's.</summary>
    public float grief_hpMult = 1;
    public float grief_rotMult = 2;
    public float grief_moveMult = 1.5f;

    public virtual void OnSiblingDies(MGBossController deadSibling)
    {
        if (grief_restoration && grief_clone.IsAlive())
            StartRoutine(ReplaceByClone(deadSibling));
        else
            Grieve();
    }

    /// <summary>
    /// Enrages the survivor. Runs once, although the death is reported both when it begins and when it is over.
    /// </summary>
    void Grieve()
    {
        if (isGriefing)
            return;
        isGriefing = true;
        if (grief_animId != "")
            anim?.Play(grief_animId);
        grief_fxStart?.Play();
        Get<MGColorChangeGroup>()?.ApplyPreset(0);
        SoundManager.Instance.PlaySoundFx(grief_sound);
        grief_fxTrails.ForEach(trail => trail.StartColor = grief_fxTrailColor);
        SetAnimSpeedMult(0);
        SetBulletSpeedMult(-1);
        if (miniMove != null)
            miniMove.speedMult *= grief_rotMult;
        if (mover != null)
            mover.baseSpdMult *= grief_moveMult;
        Transform.LocalScale *= grief_scale;
    }

    IEnumerator ReplaceByClone(MGBossController deadSibling)
    {
        if (griefed)
            yield break;
        griefed = true;
        if (animPreGriefId != "")
            anim?.Play(animPreGriefId);
        animEvent?.OnReturnToStart(0);
        SetDmgTakenMult(0.5f);
        yield return Wait.Seconds(1);
        if (!grief_clone.IsAlive() || grief_clone.GetInChildren<MGBossController>(inactive: true) is not { } clone)
            yield break;
        grief_clone.Transform.SetParent(RemovalRoot.Transform.Parent);
        grief_clone.Transform.Position = Vector2.Zero;
        clone.TakeOverFrom(this, Battle is { bossRush: true } ? 1 : grief_hpMult);
        grief_clone.SetActive(true);
        clone.OnSiblingDies(deadSibling);
        RemovalRoot.SetActive(false);
    }

    /// <summary>
    /// Makes the clone take over from the survivor. It dies as a whole, and no time limit ends its phases.
    /// </summary>
    void TakeOverFrom(MGBossController survivor, float healthMult)
    {
        modulesCanDie = false;
        criticalCanDie = true;
        hideHealthBars = true;
        phaseDuration = [];
        droppedShipOnRematch = survivor.droppedShipOnRematch;
        droppedPowerShip10Skin5 = survivor.droppedPowerShip10Skin5;
        Transform.Position = survivor.Transform.Position;
        Transform.Rotation = survivor.Transform.Rotation;
        if (isMultiHpSet)
            SetHp(survivor.maxHp * healthMult);
        else
            hp = survivor.maxHp * healthMult;
    }
}
