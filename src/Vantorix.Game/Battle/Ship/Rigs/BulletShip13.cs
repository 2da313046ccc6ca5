using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sizes the bullets of ship 13, and gives the main ones more blades as the power grows.</summary>
public class BulletShip13 : Component
{
    const float MainScale = 0.62f, GrowthPerLevel = 0.03f, SmallScale = 0.5f;

    /// <summary>The power level that each extra part needs.</summary>
    static readonly int[] PartLevels = [1, 4, 8];

    public bool isMainBull;
    public GameObject[] bulletSub = [];
    public float scaleBullet;

    protected override void OnEnable()
    {
        if (!PlayerController.instanceExists)
            return;
        PlayerController ship = PlayerController.Instance;
        scaleBullet = isMainBull ? MainScale + GrowthPerLevel * ship.tableLevel : SmallScale;
        Transform.LocalScale = new Vector2(scaleBullet);
        for (int i = 0; i < bulletSub.Length; i++)
        {
            bulletSub[i].SetActive(ship.super || ship.levelBull >= PartLevels[i]);
            bulletSub[i].Get<SpriteRenderer>()!.Sprite = MGBulletConfig.instance.ship13_bullMain_sprites[ItemManager.SkinOf(13)];
        }
    }
}
