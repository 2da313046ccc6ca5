using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sets the size of a bullet of ship 13. Main bullets gain blades as the power level rises.</summary>
public class Ship13Bullet : Component
{
    const float MainScale = 0.62f;
    const float GrowthPerLevel = 0.03f;
    const float SmallScale = 0.5f;

    /// <summary>Power level required for each additional blade.</summary>
    static readonly int[] ExtraBladePowers = [1, 4, 8];

    public bool IsMainBullet;
    public GameObject[] ExtraBlades = [];
    public float Scale;

    protected override void OnEnable()
    {
        if (!PlayerController.HasInstance)
            return;
        PlayerController controller = PlayerController.Instance;
        Scale = IsMainBullet ? MainScale + GrowthPerLevel * controller.Power.TableLevel : SmallScale;
        Transform.LocalScale = new Vector2(Scale);
        for (int i = 0; i < ExtraBlades.Length; i++)
        {
            Sprite sprite = PlayerBulletLooks.Instance.Ship13MainSprites[BattleSkins.GetSkin(13)];
            ExtraBlades[i].SetActive(controller.SuperMode.IsActive || controller.Power.Level >= ExtraBladePowers[i]);
            ExtraBlades[i].Get<SpriteRenderer>()!.Sprite = sprite;
        }
    }
}
