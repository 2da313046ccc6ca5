namespace Vantorix.Game;

[Unbuilt("the golden-ship gauge")]
public partial class UIHexPower : Component
{
    public int levelPower;

    public void RemoveGolden() { }
}
