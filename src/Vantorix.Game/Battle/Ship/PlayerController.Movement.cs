using System.Numerics;

namespace Vantorix.Game;

public partial class PlayerController
{
    public bool canMove = true;
    public bool canMoveY = true;
    public bool checkTouch;
    public float spdMult = 1;
    public bool enableTouchTutorial;
    public bool isPlayingOutro;

    public bool CheckTouch => checkTouch;

    [Unbuilt("steering")]
    public void Move(Vector2 direction) { }

    [Unbuilt("placement steering")]
    public void MoveTo(Vector2 newPos) { }

    [Unbuilt("fly-in")]
    public void FlyIn() { }

    [Unbuilt("steering")]
    public void SetDefaut() { }

    [Unbuilt("shaking goo off")]
    public void OnShake(float power) { }
}
