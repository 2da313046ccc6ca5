namespace Vantorix.Game;

/// <summary>The battle's heads-up canvas.</summary>
[Unbuilt("the battle's heads-up canvas")]
public partial class MGCanvasHUD : Component
{
    public Sprite? powerSpriteNormal, powerSpriteOverCharge;
    public Color powerColorNormal = Color.White, powerColorOverCharge = Color.Hex("#FFB53A");

    /// <summary>Spent boosters that a rewind may give back.</summary>
    public List<BoosterType> resettableBoosters = [];

    public void ShowBoosters(bool isShown) { }

    /// <summary>A negative value leaves that bar unchanged.</summary>
    public void SetTemperature(float temperature, float goo) { }
    public void SetScreenColorTemp(TemperatureState state) { }
    public void UpdateBoosters() { }
}
