/*
 * Flies one jet through repeated flights, each begun by Spawn. A take-off launches at once, while
 * a return first waits above the field in ComeBack and then launches with its fire delayed. From
 * then on Update aims, thrusts, moves and fires, until the jet leaves the screen and Update calls
 * Spawn again. While the ship is missing or dead, Update does nothing, so the jet hangs where it
 * is.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A small fighter that flies like a plane: it thrusts along its nose, turns slowly towards its target, and fires while
/// that is ahead. After leaving the screen it returns from above.
/// </summary>
public class MGJetPlane : Component
{
    public Enemy enemy = null!;
    public SkarvelShotCtrl shotCtrl = null!;
    public Transform? target;
    public MGJetSpawner? spawner;

    /// <summary>
    /// Height at which the jet returns after leaving the screen, and its greatest distance from the middle.
    /// </summary>
    public float spawnY = 8;
    public float spawnRangeX = 3.4f;
    public float[] launchDelay = [2, 4];

    public float fireDelay = 1;
    public float firingAngle = 20;
    public float maxThrust = 5;
    public float[] maxSpeedRange = [4, 6];

    /// <summary>
    /// Below <see cref="snapTurnDegrees"/> from its heading, the jet turns by <see cref="snapTurnRate"/> degrees per
    /// second; otherwise by <see cref="normalTurnRate"/> times the remaining angle.
    /// </summary>
    public float snapTurnDegrees = 30;
    public float snapTurnRate = 60;
    public float normalTurnRate = 1.5f;

    public bool fireEnabled;
    /// <summary>
    /// False during a return until the jet has flown in; otherwise Update would start another
    /// return while it is still outside.
    /// </summary>
    public bool gotInScreen;
    public bool isLaunched;
    public bool isFiring;
    public float maxSpeed = 4;
    public float curThrust;
    /// <summary>
    /// Degrees between nose and target at the last turn. Update tests it before turning again, so
    /// firing lags one step behind.
    /// </summary>
    public float angleOffset;

    Vector2 speed;

    /// <summary>
    /// Caps the length but keeps the direction: with a maxSpeed of 4, (6, 0) becomes (4, 0).
    /// </summary>
    public Vector2 velocity
    {
        get => speed;
        set => speed = value.Length() <= maxSpeed ? value : Vector2.Normalize(value) * maxSpeed;
    }

    protected override void OnEnable()
    {
        speed = Vector2.Zero;
        fireEnabled = false;
        isFiring = false;
    }

    protected override void OnDisable()
    {
        CancelInvoke();
        spawner?.planes.Remove(this);
    }

    public void Spawn(Transform target, bool fromOutside)
    {
        this.target = target;
        maxSpeed = maxSpeedRange.GetRandomWithin();
        velocity = Vector2.Zero;
        fireEnabled = false;
        gotInScreen = !fromOutside;
        isLaunched = false;
        if (fromOutside)
            StartRoutine(ComeBack());
        else
            Launch(false, false);
    }

    IEnumerator ComeBack()
    {
        // Update returns early until the launch, so the gun has to be stopped here.
        ActivateWeapon(false);
        Transform.Position = new Vector2(Rng.Range(-spawnRangeX, spawnRangeX), spawnY);
        yield return Wait.Seconds(launchDelay.GetRandomWithin());
        Launch(true, true);
    }

    public void Launch(bool snapRot, bool delayFire)
    {
        // Without this, a returning jet would keep the rotation with which it left the screen.
        if (snapRot && target.IsAlive())
            Transform.Rotation = HeadingTo(target.Position);
        isLaunched = true;
        curThrust = maxThrust;
        if (delayFire)
            Invoke(nameof(AllowFire), fireDelay);
        else
            AllowFire();
    }

    public void AllowFire() => fireEnabled = true;

    /// <summary>
    /// The nose is Transform.Up, so a target straight above, at 90 degrees, needs a rotation of 0.
    /// </summary>
    float HeadingTo(Vector2 position) => Angles.Of(position - Transform.Position) - 90;

    protected override void Update()
    {
        if (TheShip.Player is not { isDead: false })
            return;
        if (!target.IsAlive() || !target.GameObject.Active)
            target = MGJetTarget.Choose()!;
        bool isInside = GameManager.IsInsideScreen(Transform.Position);
        if (gotInScreen && !isInside)
        {
            Spawn(MGJetTarget.Choose()!, fromOutside: true);
            return;
        }
        gotInScreen |= isInside;
        if (!isLaunched)
            return;
        ActivateWeapon(fireEnabled && angleOffset < firingAngle);
        TurnToward(target.Position);
        velocity += Transform.Up * (curThrust * Time.Delta);
        Transform.Position += velocity * Time.Delta;
    }

    public void TurnToward(Vector2 position)
    {
        float heading = HeadingTo(position);
        float angle = Angles.Delta(Transform.Rotation, heading);
        angleOffset = Math.Abs(angle);
        // In a frame of 1/60 second, the defaults turn a jet 20 degrees off by 1 degree and one 90
        // degrees off by 2.25. The cap of 1 keeps a long frame from turning it past the target.
        Transform.Rotation =
            angleOffset < snapTurnDegrees
                ? Angles.Towards(Transform.Rotation, heading, snapTurnRate * Time.Delta)
                : Transform.Rotation + angle * Math.Min(1, normalTurnRate * Time.Delta);
    }

    public void ActivateWeapon(bool isOn)
    {
        // Update calls this every frame, so only a change may start or stop the shot routine.
        if (isOn == isFiring)
            return;
        isFiring = isOn;
        if (isOn)
            shotCtrl.StartShotRoutine();
        else
            shotCtrl.StopShotRoutine();
    }
}
