/*
 * Components for ships 10 and 12; ship 10's state is in public fields that other code can change
 * directly.
 */
namespace Vantorix.Game;

[Unbuilt("rig of ship 10")]
public class Ship10Controller : Component
{
    public bool isAllowAttack = true;
    public bool isRelife;
    public int countBall;

    /// <summary>
    /// Repeated calls change nothing, and no method here clears the flag again.
    /// </summary>
    public void ChangeLife() => isRelife = true;
    public void ActivateSkill() { }
    public void DisableSkill() { }
    public void StopSkill() { }
    public void ReStartSkill() { }
    public void CheckBallState() { }
}

[Unbuilt("robot form of ship 12")]
public class Ship12Controller : Component
{
    public void TransformRobot() { }
    public void TransformShip() { }
}
