/*
 * Chases the ship by pushing the boss along its own facing each frame; Chase never changes the
 * rotation itself. StartChasing resets the leap counter, time limit and speed, and a tween then
 * ramps _chaseSpeed up. When the ship is within angle and range, PlayAnimLeap sets isLeaping,
 * which suspends Chase until EndLeap clears it. The flight itself goes through Leap and LeapDown,
 * so it shares seqJump with the ordinary jumps.
 */
namespace Vantorix.Game;

// Moves the boss in the direction that it faces to chase the ship, and makes it leap when the ship is close in front of
// it.
public partial class MGBossMove
{
    public bool isChasingPlayer;
    public bool isLeapAllowed;
    public bool isLeaping;
    public float chaseSpeed = 1;
    public float _chaseSpeed;
    public float chaseAcceTime = 0.5f;

    /// <summary>Time limit in seconds; 0 for none.</summary>
    public float chaseMaxDuration;

    /// <summary>Whether the boss moves more slowly the further it has to turn.</summary>
    public bool autoAdjustSpeed;
    public string stopChasingAnimId = "";
    /// <summary>
    /// Full width of the cone in degrees, half to each side: 15 lets the ship be up to 7.5 off the
    /// facing.
    /// </summary>
    public float leapMaxAngle = 15;
    public float leapDetectRange = 5;
    public float leapDistance = 4;
    public float leapDuration = 0.5f;
    public float maxLeapPower = 3;
    public string leapAnimId = "Leap";

    /// <summary>Number of leaps in one chase.</summary>
    public int maxContLeaps = 2;
    public int curContLeaps;

    Tween? accelerationTween;
    float chaseTimeLeft;

    public void SetLeap(bool isOn) => isLeapAllowed = isOn;

    public void SetIsLeaping(bool isOn)
    {
        isLeaping = isOn;
        if (owner != null)
            owner.isJumping = isOn;
    }

    public void StartChasing()
    {
        if (isChasingPlayer)
            return;
        // Passing false keeps StopMoving from starting a waypoint move that would compete with the
        // chase.
        StopMoving(false);
        curContLeaps = maxContLeaps;
        isChasingPlayer = true;
        _chaseSpeed = 0;
        accelerationTween?.Kill();
        accelerationTween = Tween.Value(0, chaseSpeed, chaseAcceTime, speed => _chaseSpeed = speed, GameObject);
        accelerationTween.TimeScale = moveSpdMult;
        chaseTimeLeft = chaseMaxDuration;
    }

    void Chase()
    {
        if (!isChasingPlayer || isLeaping)
            return;
        chaseTimeLeft -= Time.Delta;
        if (chaseMaxDuration > 0 && chaseTimeLeft <= 0)
        {
            StopChasing();
            return;
        }
        Transform? ship = TheShip.Transform;
        float angleToShip = 0;
        if (ship != null)
        {
            float direction = SkarvelUtil.GetZAngleFromTwoPositions(Transform, ship);
            // The boss's front is opposite Transform.Up, hence the 180; 0 means the ship is
            // straight ahead.
            angleToShip = MathF.Abs(Angles.Delta(Transform.Rotation + 180, direction));
        }
        // At 90 degrees off the factor is 0.5, and from 162 degrees on it stays at 0.1, so the
        // boss keeps moving.
        float speedFactor = autoAdjustSpeed ? Math.Clamp(1 - angleToShip / 180, 0.1f, 1) : 1;
        Transform.Position -= Transform.Up * (Time.Delta * _chaseSpeed * moveSpdMult * speedFactor);
        bool mayLeap = isLeapAllowed && (maxContLeaps <= 0 || curContLeaps >= 1);
        if (
            mayLeap
            && ship != null
            && angleToShip <= leapMaxAngle / 2
            && Vector2.Distance(ship.Position, Transform.Position) <= leapDetectRange
        )
            PlayAnimLeap();
    }

    public void PlayAnimLeap()
    {
        SetIsLeaping(true);
        owner?.anim?.Play(leapAnimId);
    }

    public void Leap()
    {
        isJumpQueued = false;
        curContLeaps--;
        preJumpPos = Transform.LocalPosition;
        if (TheShip.Transform == null)
            return;
        float drop = Transform.Up.Y * leapDistance;
        // Raises small nonzero heights to 1 in size: a drop of 0.4 becomes 1. An upright boss with
        // leapDistance 4 gets 4, clamped to 3 below.
        float height = MathF.Abs(drop) is > 0 and < 1 ? MathF.Sign(drop) : drop;
        LeapDown(leapDistance, Math.Clamp(height, -maxLeapPower, maxLeapPower), leapDuration);
    }

    public void EndLeap()
    {
        if (!isLeaping)
            return;
        SetIsLeaping(false);
        SoundManager.Instance.PlaySoundFx("boss-lands", side: SoundManager.PanOf(Transform.Position));
        // With maxContLeaps 2, the second landing finds the counter at 0 and ends the chase.
        if (curContLeaps < 1)
            StopChasing();
    }

    public void StopChasing()
    {
        if (!isChasingPlayer)
            return;
        // A leap is not cut short. The zeroed counter makes EndLeap call this again, after it has
        // cleared isLeaping.
        if (isLeaping)
        {
            curContLeaps = 0;
            return;
        }
        accelerationTween?.Kill();
        _chaseSpeed = 0;
        isChasingPlayer = false;
        if (currentMove is not { IsActive: true })
            OnCompleteMove();
        if (stopChasingAnimId != "")
            owner?.anim?.Play(stopChasingAnimId);
    }
}
