using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sizes the bullets of ship 13, and adds blades to the main ones as the power level rises.</summary>
public class BulletShip13 : Component
{
    const float MainScale = 0.62f;
    const float GrowthPerLevel = 0.03f;
    const float SmallScale = 0.5f;

    /// <summary>Power level required for each additional blade.</summary>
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
            bulletSub[i].Get<SpriteRenderer>()!.Sprite = MGBulletConfig.instance.ship13_bullMain_sprites[
                ItemManager.SkinOf(13)
            ];
        }
    }
}
