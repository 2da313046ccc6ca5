namespace Vantorix.Game;

/// <summary>The player's own ship as it hovers before the planet, engines lit.</summary>
public sealed class HomeShip : Component
{
    const float Rise = 0.14f, Lean = 2.5f;

    Vector2 home;
    float time;

    protected override void Start()
    {
        home = Transform.LocalPosition;
        MGShipSkinController looks = new GameObject("Ship", active: false, parent: Transform).Add<MGShipSkinController>();
        looks.isUI = looks.idleOnly = true;
        looks.GameObject.SetActive(true);
        looks.ChangeSkin(ItemManager.SkinOf(1));
    }

    protected override void Update()
    {
        time += Time.Delta;
        Transform.LocalPosition = home + new Vector2(0.06f * MathF.Sin(time * 0.7f), Rise * MathF.Sin(time * 1.3f));
        Transform.LocalRotation = Lean * MathF.Sin(time * 0.7f + 0.6f);
    }
}
