using System.Numerics;

namespace Vantorix.Game;

/// <summary>A battle with nothing but the ship and a target, to look at weapons and to fly. The keys stand in <see cref="ShipTestKeys"/>.</summary>
static class ShipTest
{
    public static void Register() => Scenes.Register("ShipTest", Build);

    static void Build()
    {
        GameManager battle = new GameObject("Battle").Add<GameManager>();
        battle.isCampaign = true;
        GameManager.state = GameManager.State.Playing;
        GameObject stars = new("Stars");
        ImpactTemplates.Particles(stars, "TestStars", playNow: true, layer: "Background");
        stars.Transform.Position = new Vector2(0, 7);
        Templates.Create(PlayerShip.Template, PlayerShip.StartPlace);
        new GameObject("Keys").Add<ShipTestKeys>();
    }
}

/// <summary>What the keys do, and scripts by "call ShipTestKeys.Power 8".</summary>
sealed class ShipTestKeys : Component
{
    public void Power(int level)
    {
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = Math.Clamp(level, 0, 15);
    }

    public void Ship(int number) => Player.Instance.ChangePlayer(number - 1);

    public void Skin(int index) => Player.Instance.SetShipSkin(index);

    public void Super() => Player.Instance.SuperPower(0);

    public void Evolve(int level)
    {
        Player ship = Player.Instance;
        ItemManager.evolveLevel[ship.GetTypeShip()] = level;
        ship.ActivateEvolve(true);
    }

    public void Kill() => Player.Instance.Die(true);

    public void Revive()
    {
        GameManager.state = GameManager.State.Playing;
        Player.Instance.GameObject.SetActive(true);
        Player.Instance.Relife();
    }
}
