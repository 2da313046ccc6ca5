/*
 * Rotates its own transform towards the ship in each Update between StartAim and StopAim. The turn
 * is made in world rotation, and KeepWithinLimits then corrects the local rotation, because the
 * limits are relative to the parent. StopAim hands the rotation over to a tween, which StartAim
 * kills before it takes over again.
 */
namespace Vantorix.Game;

/// <summary>Turns a part towards the ship, within limits, and returns it to rest afterwards.</summary>
public partial class MGModuleAim : Component
{
    public bool aimOnStart;

    /// <summary>Limits of the local rotation in degrees; 0 means no limit.</summary>
    public float minAngle = -15;
    public float maxAngle = 60;

    /// <summary>Degrees per second; 0 turns at once.</summary>
    public float trackSpeed = 180;
    public float recoverTime = 1;
    public float offset;
    public float trackSpeedMult = 1;
    public float toAngle;
    public float curAngle;
    public float myAngle;
    public bool isAiming;
    public Tween? twn;

    protected override void Start()
    {
        if (aimOnStart)
            StartAim();
    }

    public void StartAim()
    {
        if (!Enabled)
            return;
        // Otherwise the return tween and Update would both set the rotation.
        MGUtils.KillTween(twn);
        isAiming = true;
    }

    public void StopAim()
    {
        isAiming = false;
        twn = Transform.TweenLocalRotation(0, recoverTime);
    }

    protected override void Update()
    {
        if (!isAiming || !GameManager.isPlaying || TheShip.Transform is not { } ship)
            return;
        toAngle = SkarvelUtil.GetZAngleFromTwoPositions(Transform, ship) + offset;
        myAngle = Transform.Rotation;
        // With a speed of 180 and a frame of 0.02 seconds, the part turns by at most 3.6 degrees.
        curAngle =
            trackSpeed > 0 ? Angles.Towards(myAngle, toAngle, trackSpeed * trackSpeedMult * Time.Delta) : toAngle;
        Transform.Rotation = curAngle;
        KeepWithinLimits();
    }

    void KeepWithinLimits()
    {
        // Angles above 180 count as negative. With the limits -15 and 60, a rotation of 90 becomes
        // 60, and 300, which is -60, becomes 345.
        float local = Angles.Wrap(Transform.LocalRotation);
        if (local <= 180 && maxAngle != 0 && local > maxAngle)
            Transform.LocalRotation = maxAngle;
        else if (local > 180 && minAngle != 0 && local < minAngle + 360)
            Transform.LocalRotation = minAngle + 360;
    }
}
