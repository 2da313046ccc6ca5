using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves to random places in a rectangle, or in a zigzag from side to side.</summary>
public class BossMoveRandom : Component
{
    public float posX1;
    public float posX2;
    public float posY1;
    public float posY2;
    public float timeNextMove;
    public float speedMove = 1;
    public bool isZigZag;
    public float posZigX;
    public float posZigY;
    public int countZig;
    public Vector2 randomPos;

    protected override void OnEnable() => StartRoutine(Hop());

    public void DisableRoutine() => StopAllRoutines();

    IEnumerator Hop()
    {
        yield return Wait.Seconds(timeNextMove);
        if (isZigZag)
        {
            countZig++;
            float side = countZig % 2 == 1 ? -posZigX : posZigX;
            randomPos = new Vector2(side + Rng.Range(-0.5f, 0.5f), Rng.Range(-posZigY, posZigY));
        }
        else
        {
            randomPos = new Vector2(Rng.Range(posX1, posX2), Rng.Range(posY1, posY2));
        }
        Transform
            .TweenPosition(randomPos, speedMove)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                if (GameObject.Active)
                    StartRoutine(Hop());
            });
    }
}

/// <summary>Turns a boss towards the ship.</summary>
public class BossMinimove : Component
{
    public Transform? target;
    public bool useLerp = true;
    public float rotSpeed = 3.5f;
    public float nonLerpDegPerSec = 720;
    public float lerpSwitchThreshold = 45;
    public float speedMult = 1;
    public float keepStraightSpdMult = 10;
    public bool keepStraight;

    /// <summary>Largest angle from upright, in degrees; 0 for no limit.</summary>
    public float maxTurn;

    public void KeepStraightOn() => keepStraight = true;

    public void KeepStraightOff() => keepStraight = false;

    protected override void Update()
    {
        Transform turned = target ?? Transform;
        float targetAngle = 0;
        if (!keepStraight)
        {
            if (TheShip.Transform is not { } ship)
                return;
            targetAngle = Angles.Delta(0, SkarvelUtil.GetZAngleFromTwoPositions(turned, ship) + 180);
            if (maxTurn > 0)
                targetAngle = Math.Clamp(targetAngle, -maxTurn, maxTurn);
        }
        float scaledDelta = Time.Delta * speedMult * (keepStraight ? keepStraightSpdMult : 1);
        float angle = Angles.Delta(turned.Rotation, targetAngle);
        bool isSmooth = useLerp || (lerpSwitchThreshold > 0 && MathF.Abs(targetAngle) > lerpSwitchThreshold);
        float maxStep = scaledDelta * nonLerpDegPerSec;
        turned.Rotation += isSmooth
            ? angle * Math.Min(1, scaledDelta * rotSpeed)
            : Math.Clamp(angle, -maxStep, maxStep);
    }
}
