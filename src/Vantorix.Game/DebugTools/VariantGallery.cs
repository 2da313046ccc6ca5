using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shows the variants of a skin, in which each part of the ship can have other colours. They appear one after another,
/// and a random one is enlarged. F2 enlarges another one.
/// </summary>
public sealed class VariantGallery : Component
{
    const int MaxVariants = 35;
    const int Columns = 5;
    const int ShipNumber = 1;
    const int DefaultSkin = 0;
    const float SecondsPerVariant = 0.05f;
    const int VariantsPerLargeOne = 30;
    const float Top = 2.3f;
    const float RowHeight = 1.32f;
    const float ColumnWidth = 1.4f;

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
        double loadStart = Time.UnscaledNow;
        SkinVariantDownloader.Instance.LoadVariants(
            ShipNumber,
            DefaultSkin,
            loadedSets =>
            {
                if (this.Exists())
                    OnVariantsLoaded(loadedSets, Time.UnscaledNow - loadStart);
            }
        );
    }

    /// <param name="loadedSets">Null if the server has not answered.</param>
    void OnVariantsLoaded(SkinVariantSet[]? loadedSets, double seconds)
    {
        skinSets = loadedSets;
        loadTimeText = string.Create(CultureInfo.InvariantCulture, $"Load time: {seconds:0.00} s");
        if (loadedSets == null)
        {
            numbersText.Value = "The server does not answer";
            return;
        }
        numbersText.Value = loadTimeText;
        StartRoutine(ShowAll());
    }

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.F2))
            ShowRandomVariant();
    }

    public void ShowRandomVariant()
    {
        if (skinSets == null)
            return;
        SkinVariant variant = SkinVariant.Of(
            SkinVariant.PickNumber(largeVariant.VariantSprites.Parts.Length),
            largeVariant.VariantSprites.Parts.Length
        );
        largeVariant.VariantSprites.Apply(variant.Number, skinSets);
        titleText.Value = $"#{variant.Number}  {variant.ColoredBonusText}";
    }

    IEnumerator ShowAll()
    {
        ulong total = (ulong)Math.Pow(SkinVariantDownloader.VariantCount, largeVariant.VariantSprites.Parts.Length);
        for (ulong number = 0; number < total; number++)
        {
            AddToGrid(number);
            numbersText.Value = $"{loadTimeText}  Count: {number + 1}";
            if (number % VariantsPerLargeOne == 0)
                ShowRandomVariant();
            yield return Wait.RealSeconds(SecondsPerVariant);
        }
    }

    /// <summary>Adds a variant to the grid. Once the grid is full, it replaces the oldest one.</summary>
    void AddToGrid(ulong number)
    {
        int place = (int)(number % MaxVariants);
        bool isPlaceEmpty = place == shownVariants.Count;
        if (isPlaceEmpty)
        {
            float columnFromCenter = place % Columns - (Columns - 1) / 2f;
            int row = place / Columns;
            ShipSkin skin = AddVariant(new Vector2(columnFromCenter * ColumnWidth, Top - row * RowHeight), 0.66f);
            WorldText label = new GameObject("Number", parent: skin.Transform).Add<WorldText>();
            label.Transform.LocalPosition = new Vector2(0, -1);
            label.Transform.LocalScale = new Vector2(1.3f);
            shownVariants.Add((skin, label));
        }
        shownVariants[place].Skin.VariantSprites.Apply(number, skinSets!);
        shownVariants[place].Number.Value = $"#{number}";
    }

    ShipSkin AddVariant(Vector2 position, float size)
    {
        Transform holder = new GameObject("Skin", parent: Transform).Transform;
        holder.LocalPosition = position;
        holder.LocalScale = new Vector2(size);
        ShipSkin skin = ShipSkin.CreateForMenu(ShipNumber, DefaultSkin, holder, otherPlayersCostume: 0);
        skin.StartEvolving();
        return skin;
    }
}
