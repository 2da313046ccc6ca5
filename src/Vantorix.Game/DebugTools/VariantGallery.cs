using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shows all mixed variants of a skin one after another, and a random one enlarged. F2 picks another.
/// </summary>
public sealed class VariantGallery : Component
{
    const int MaxVariants = 35;
    const int Columns = 5;
    const int ShipNumber = 1;
    const float PauseSeconds = 0.05f;
    const float Top = 2.3f;
    const float Step = 1.32f;

    readonly List<(ShipSkin Skin, WorldText Number)> shownVariants = [];
    ShipSkin largeVariant = null!;
    Text titleText = null!;
    Text numbersText = null!;
    SkinVariantSet[]? skinSets;
    string loadTimeText = "";

    public static void Register() =>
        Scenes.Register(
            nameof(VariantGallery),
            static () => new GameObject(nameof(VariantGallery)).Add<VariantGallery>()
        );

    protected override void Start()
    {
        (titleText, numbersText) = GalleryText.Create();
        titleText.FontSize = 28;
        largeVariant = AddVariant(new Vector2(0, 4.2f), 1.9f);
        double loadStart = Time.NowIncludingPauses;
        SkinVariantDownloader.Instance.LoadVariants(
            ShipNumber,
            0,
            loadedSets =>
            {
                if (!this.IsAlive())
                    return;
                skinSets = loadedSets;
                loadTimeText = string.Create(
                    CultureInfo.InvariantCulture,
                    $"Load time: {Time.NowIncludingPauses - loadStart:0.00} s"
                );
                numbersText.Value = loadedSets == null ? "The server does not answer" : loadTimeText;
                if (loadedSets != null)
                    StartRoutine(ShowAll());
            }
        );
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.F2))
            ShowRandomVariant();
    }

    public void ShowRandomVariant()
    {
        if (skinSets == null)
            return;
        SkinVariant variant = SkinVariant.Of(SkinVariant.Draw(largeVariant.Parts.Length), largeVariant.Parts.Length);
        largeVariant.ApplyVariant(variant.Number, skinSets);
        titleText.Value = $"#{variant.Number}  {variant.ColoredBonusText}";
    }

    IEnumerator ShowAll()
    {
        ulong total = (ulong)Math.Pow(SkinVariantDownloader.VariantCount, largeVariant.Parts.Length);
        for (ulong number = 0; number < total; number++)
        {
            AddSmall(number);
            numbersText.Value = $"{loadTimeText}  Count: {number + 1}";
            if (number % 30 == 0)
                ShowRandomVariant();
            yield return Wait.RealSeconds(PauseSeconds);
        }
    }

    /// <summary>Adds a variant to the grid. Once the grid is full, it replaces the oldest one.</summary>
    void AddSmall(ulong number)
    {
        int place = (int)(number % MaxVariants);
        if (place == shownVariants.Count)
        {
            ShipSkin skin = AddVariant(
                new Vector2((place % Columns - (Columns - 1) / 2f) * 1.4f, Top - place / Columns * Step),
                0.66f
            );
            WorldText label = new GameObject("Number", parent: skin.Transform).Add<WorldText>();
            label.Transform.LocalPosition = new Vector2(0, -1);
            label.Transform.LocalScale = new Vector2(1.3f);
            shownVariants.Add((skin, label));
        }
        shownVariants[place].Skin.ApplyVariant(number, skinSets!);
        shownVariants[place].Number.Value = $"#{number}";
    }

    ShipSkin AddVariant(Vector2 position, float size)
    {
        Transform holder = new GameObject("Skin", parent: Transform).Transform;
        holder.LocalPosition = position;
        holder.LocalScale = new Vector2(size);
        ShipSkin skin = ShipSkin.ForMenu(ShipNumber, 0, holder, othersCostume: 0);
        skin.StartTransformation();
        return skin;
    }
}
