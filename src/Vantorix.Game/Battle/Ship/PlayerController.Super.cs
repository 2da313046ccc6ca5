namespace Vantorix.Game;

public partial class PlayerController
{
    public bool super;
    public float timesuper;
    public float timeEndSuper = 8;
    public float timeSuperFinal;

    [Unbuilt("super mode")]
    public void CheckTimeSuper() { }
}
