/*
 * Fills the Texts page of the gallery: one line for each sample sentence, then texts with tags and
 * styles, then four boxes with wrapped text. The sections share one column of fixed coordinates,
 * so their heights depend on each other. At the bottom, BuildTexts adds a counter whose value
 * FrameCounterText replaces in every update, which shows a text that never stays the same.
 */
namespace Vantorix.Game;

// The page with all languages, text styles and wrapped texts.
public static partial class ControlGallery
{
    /// <summary>The same sentence in each of the game's languages.</summary>
    static readonly string[] SampleSentences =
    [
        "English: The pilot is ready. 25 crystals for level 3!",
        "Français : Le pilote est prêt. 25 cristaux au niveau 3 !",
        "Deutsch: Der Pilot ist bereit. 25 Kristalle für Stufe 3!",
        "Español: ¡El piloto está listo! 25 cristales en el nivel 3",
        "Português: O piloto está pronto. 25 cristais no nível 3!",
        "Italiano: Il pilota è pronto. 25 cristalli al livello 3!",
        "Indonesia: Pilot sudah siap. 25 kristal untuk level 3!",
        "Tiếng Việt: Phi công đã sẵn sàng. 25 tinh thể ở cấp 3!",
        "Türkçe: Pilot hazır. Üçüncü seviye için 25 kristal, İğne ışığı!",
        "Русский: Пилот готов. 25 кристаллов за уровень 3!",
        "العربية: الطيار جاهز. 25 بلورة للمستوى 3!",
        "ไทย: นักบินพร้อมแล้ว รับคริสตัล 25 ชิ้นในด่าน 3!",
        "中文：飞行员已就绪。第3关可得25颗水晶！",
        "日本語：パイロット準備完了。レベル3でクリスタル25個！",
        "한국어: 조종사가 준비되었습니다. 레벨 3에서 크리스털 25개!",
    ];

    static void BuildTexts(Transform page)
    {
        AddLanguages(page);
        AddStyles(page);
        AddWrappedTexts(page);
        Text counter = page.AddText("0", position: new Vector2(0, -570), size: new Vector2(600, 40), 28);
        counter.GameObject.Add<FrameCounterText>();
    }

    static void AddLanguages(Transform page)
    {
        // Lines are 38 apart, so the 15 sentences run from 525 down to -7. One more would be at
        // -45 and reach into the tag samples, whose box begins there.
        for (int i = 0; i < SampleSentences.Length; i++)
            page.AddText(
                SampleSentences[i],
                position: new Vector2(0, 525 - i * 38),
                size: new Vector2(680, 40),
                22,
                Alignment.MiddleLeft
            );
    }

    static void AddStyles(Transform page)
    {
        // Mixes a hex colour, a named colour in a tag with capitals, and a last colour tag that is
        // never closed and has to hold until the end of the text.
        Text tags = page.AddText(
            "Tags: <color=#FF5D7A>red</color>, <COLOR=Yellow>yellow</COLOR>, <size=36>large</size>, <b>bold</b>, open <color=#35F0FF80>to the end",
            position: new Vector2(0, -70),
            size: new Vector2(680, 50),
            24
        );
        tags.Name = "Tags";
        // Without Escape, the bold tag in this text would be parsed like the one above instead of
        // being shown.
        page.AddText(
            Text.Escape("A player called <b>X</b> stays as written, 1 < 2"),
            position: new Vector2(0, -110),
            size: new Vector2(680, 40),
            22
        ).Color = UIBuilder.DimColor;

        Text styledText = page.AddText(
            "BOSS INCOMING 12,480",
            position: new Vector2(0, -165),
            size: new Vector2(680, 70),
            46
        );
        styledText.FontWeight = FontWeight.Bold;
        styledText.Color = Color.FromHex("#FFF3B0");
        // A bottom colour that differs from Color makes the letters run from pale yellow to
        // orange.
        styledText.BottomColor = Color.FromHex("#FF9A1F");
        styledText.Outline = Color.FromHex("#1A0B2E");
        styledText.OutlineWidth = 4;
        // The last two hex digits are the opacity: 80 is 128 of 255, about half.
        styledText.Shadow = Color.FromHex("#00000080");
    }

    static void AddWrappedTexts(Transform page)
    {
        // Thai and Chinese put no spaces between words, so line breaks can't rely on them. The
        // Arabic text holds a Latin name, which mixes both directions in one paragraph.
        string[] wrapped =
        [
            "A long English text finds its lines by itself, and shrinks when there is too much of it for its box.",
            "ภารกิจใหม่มาถึงแล้ว ช่วยพันธมิตรของคุณปกป้องสถานีอวกาศจากฝูงยานศัตรู",
            "敌方舰队正在接近空间站，请立即升级你的飞船，与盟友一起保卫银河！",
            "أسطول العدو يقترب من المحطة الفضائية، قم بترقية سفينتك Dawnstar الآن!",
        ];
        for (int i = 0; i < wrapped.Length; i++)
        {
            // Two columns; the integer division i / 2 gives the row. Box 3 is at (170, -460). A
            // third row would be at -630 and cover the counter at -570.
            Image box = page.AddImage(
                "ui/panel-inset",
                position: new Vector2(i % 2 == 0 ? -170 : 170, -290 - i / 2 * 170),
                size: new Vector2(325, 160)
            );
            Text text = box.Transform.AddText(wrapped[i], position: Vector2.Zero, size: new Vector2(295, 140), 26);
            text.AutoSize = true;
        }
    }
}

/// <summary>A text that changes every frame.</summary>
sealed class FrameCounterText : Component
{
    /// <summary>
    /// Needs a Text on the same object, as BuildTexts arranges. The number comes from Time.Frame,
    /// so it doesn't begin again at zero when the page is reopened.
    /// </summary>
    protected override void Update() => Get<Text>()!.Value = $"{Time.Frame:N0} updates";
}
