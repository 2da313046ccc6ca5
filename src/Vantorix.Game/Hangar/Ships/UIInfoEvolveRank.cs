using System.Globalization;

namespace Vantorix.Game;

/// <summary>What evolving brings: the three stages of a ship, and the rank that strengthens the whole fleet.</summary>
public class UIInfoEvolveRank : SingletonPopup<UIInfoEvolveRank>
{
    /// <summary>Percent.</summary>
    const float DamageOfRank = 0.5f;

    public Text txtRank = null!, txtBuff = null!;
    public EvolveStage[] stages = [];

    public void Show(int ship)
    {
        int rank = ItemManager.GetEvolveRank();
        txtRank.Value = LocalizationManager.Instance.GetLocalizedValue("txt_current_evolve_rank", rank);
        txtBuff.Value = LocalizationManager.Instance.GetLocalizedValue(rank == 0 ? "hangar_each_evolution" : "txt_buff_damage_allship", (DamageOfRank * Math.Max(1, rank)).ToString(CultureInfo.InvariantCulture));
        for (int i = 0; i < stages.Length; i++)
            stages[i].Show(ship, i);
        base.Show();
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}

/// <summary>One stage: the ship's look in it, and what it takes.</summary>
public class EvolveStage : Component
{
    public Image ship = null!, blades = null!, imgStone = null!;
    public Text title = null!, stones = null!, power = null!, limit = null!;
    public GameObject needs = null!, done = null!;

    public void Show(int number, int stage)
    {
        bool reached = ItemManager.GetShipUnlockEvolve(number) > stage;
        string? palette = ShipLooks.PaletteOf(Math.Max(0, ItemManager.SkinOf(number)));
        ship.Sprite = Sprite.Load(ShipLooks.SpriteOf(number), palette);
        blades.Sprite = Sprite.Load(ShipLooks.SpriteOf(number) + "-evolve", palette);
        blades.Color = Color.White.WithAlpha(0.4f + 0.3f * stage);
        title.Value = LocalizationManager.Instance.GetLocalizedValue("txt_evolve_state", stage + 1);
        needs.SetActive(!reached);
        done.SetActive(reached);
        imgStone.Sprite = Sprite.Load($"icons/stone-{ShipPrices.StoneKind(number):00}");
        (int neededLimit, int neededPower) = Ships.EvolveNeeds[stage];
        (stones.Value, power.Value, limit.Value) = (Number(ShipPrices.EvolveStones(number, stage)), Number(neededPower), Number(neededLimit));
    }

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
