/*
 * Checks how text is parsed, wrapped, ordered and measured. The lower-level tests use RichText
 * alone or go through LayOut, which runs the layout steps in their required order with PlainFonts,
 * whose fixed letter width makes line breaks predictable. InVisualOrder turns the placed glyphs
 * back into a string for comparison. The other tests drive Text and WorldText components and read
 * their measurements without running a frame. Fonts, translation and language direction are static
 * on Text, so they must be set before the layout that depends on them.
 */
namespace Vantorix.Tests;

public class TextTests : GameTest
{
    /// <summary>
    /// The last value lists the spans as "text:colour". Tag names ignore case, an unclosed tag
    /// lasts to the end, a stray closing tag is dropped, and closing an inner tag returns to the
    /// outer colour.
    /// </summary>
    [Theory]
    [InlineData("a <color=#FF0000>b</color> c", "a b c", "a :white|b:red| c:white")]
    [InlineData("<Color=Yellow>x</COLOR>", "x", "x:yellow")]
    [InlineData("open <color=red>to the end", "open to the end", "open :white|to the end:red")]
    [InlineData("closed</color> before", "closed before", "closed before:white")]
    [InlineData("<color=red>a<color=#0000FF>b</color>c", "abc", "a:red|b:blue|c:red")]
    [InlineData("1 < 2 > 0 <3 <unknown>", "1 < 2 > 0 <3 <unknown>", "1 < 2 > 0 <3 <unknown>:white")]
    public void Colour_tags_apply_to_the_text_that_they_enclose(string written, string shown, string expected)
    {
        RichText text = new();
        text.Read(written, 20, false);
        Assert.Equal(shown, text.PlainText);
        // A span stores only its start, so it ends where the next one starts or, for the last one,
        // where the text ends. Starts 0, 1 and 2 in "abc" give "a", "b" and "c".
        IEnumerable<string> parts = text.Spans.Select(
            (span, i) =>
                $"{text.PlainText[span.Start..(i + 1 < text.Spans.Count ? text.Spans[i + 1].Start : text.PlainText.Length)]}:{NameOf(span.Color)}"
        );
        // A part that begins with a colon comes from an empty span, which shows nothing and is
        // therefore ignored.
        Assert.Equal(expected, string.Join('|', parts.Where(p => !p.StartsWith(':'))));
    }

    /// <summary>
    /// Yellow has to be tested before red, because a strong red component is true of both.
    /// </summary>
    static string NameOf(Color? color) =>
        color switch
        {
            null => "white",
            { R: > 0.9f, G: > 0.8f } => "yellow",
            { R: > 0.9f } => "red",
            _ => "blue",
        };

    /// <summary>
    /// The share is the point of the text that lies at zero. A centred text 2 wide runs from -1 to
    /// 1, and -1 + 2 * 0.5 = 0.
    /// </summary>
    [Theory]
    [InlineData(Alignment.MiddleLeft, 0f)]
    [InlineData(Alignment.MiddleCenter, 0.5f)]
    [InlineData(Alignment.MiddleRight, 1f)]
    public void Edges_of_a_world_text_follow_its_alignment(Alignment alignment, float share)
    {
        WorldText text = new GameObject("Text").Add<WorldText>();
        text.Value = "Hello";
        text.Alignment = alignment;
        (float left, float right) = text.HorizontalEdges;
        Assert.True(right > left);
        Assert.Equal(0, left + (right - left) * share, 0.001f);
    }

    [Fact]
    public void Escaped_text_cannot_contain_tags_of_its_own()
    {
        RichText text = new();
        // The escaped name holds a closing colour tag. If it took effect, the red would end too
        // early, and the size tag would show up in the span sizes.
        text.Read($"<color=red>{Text.Escape("<size=900>Bob</color>")}</color>!", 20, false);
        Assert.Equal("<size=900>Bob</color>!", text.PlainText);
        Assert.Equal([20f, 20f], text.Spans.Select(s => s.Size));
    }

    [Fact]
    public void Closing_tag_without_an_opening_one_does_not_end_bold_text()
    {
        RichText text = new();
        // Bold is the base style here and not the result of a tag, so the stray closing tag has
        // nothing to undo.
        text.Read("one</b> two", 20, isBold: true);
        Assert.All(text.Spans, static span => Assert.True(span.Bold));
    }

    /// <summary>
    /// Passing a layout reuses it, which shows whether state is left over from an earlier text. At
    /// size 20 a letter of PlainFonts is 10 wide, so a width of 40 holds four letters.
    /// </summary>
    static TextLayout LayOut(string words, float width, IFontProvider fonts, TextLayout? layout = null)
    {
        RichText rich = new();
        rich.Read(words, 20, false);
        layout ??= new();
        layout.PrepareGlyphs(rich, fonts);
        layout.Wrap(width, 1, 1, 20);
        layout.PlaceGlyphs(width, 0, 1);
        return layout;
    }

    /// <summary>
    /// Higher lines come first because Y grows upwards. The sort is stable, so marks without width
    /// that share an X keep the order in which they were placed.
    /// </summary>
    static string InVisualOrder(TextLayout layout) =>
        string.Concat(
            layout
                .PlacedGlyphs.OrderByDescending(g => g.Position.Y)
                .ThenBy(g => g.Position.X)
                .Select(g => layout.PlainText[g.Character])
        );

    /// <summary>
    /// Four letters fit, yet "クリアする" breaks after three, where the script changes. A full stop may
    /// not start a line, and a zero-width space permits a break and stays on the line before it.
    /// </summary>
    [Theory]
    [InlineData("クリアする", "クリア|する")]
    [InlineData("クリアする。", "クリア|する。")]
    [InlineData("one two", "one |two")]
    [InlineData("機体\u200Bミシン", "機体\u200B|ミシン")]
    public void Lines_break_at_natural_places_in_each_language(string written, string lines)
    {
        TextLayout layout = LayOut(written, 40, new PlainFonts());
        Assert.Equal(lines.Split('|'), layout.Lines.Select(line => written[line.Start..line.End]));
    }

    /// <summary><paramref name="seen"/> lists the characters from left to right.</summary>
    [Theory]
    [InlineData("سلام", "مالس")]
    [InlineData("سلام 25 Falcon!", "!Falcon 25 مالس")]
    [InlineData("Level سلام مرحبا 3", "Level 3 ابحرم مالس")]
    [InlineData("كلمة 1,250 كلمة", "ةملك 1,250 ةملك")]
    [InlineData("كلمة −1,250", "−1,250 ةملك")]
    public void Arabic_text_runs_from_right_to_left_and_numbers_in_it_from_left_to_right(string written, string seen) =>
        Assert.Equal(seen, InVisualOrder(LayOut(written, 2000, new PlainFonts())));

    [Fact]
    public void Nothing_of_the_previous_text_remains_when_it_changes()
    {
        string[] texts = ["سلام 25 Falcon!", "Level 3", "Viper\nسلام", "كلمة 1,250 كلمة", "クリアする。", "5:12"];
        PlainFonts fonts = new();
        TextLayout layout = new();
        // Going through the list forwards and backwards puts different texts before each one,
        // longer and shorter. The reused layout must match a fresh one each time.
        Assert.All(
            texts.Concat(texts.Reverse()),
            text => Assert.Equal(InVisualOrder(LayOut(text, 60, fonts)), InVisualOrder(LayOut(text, 60, fonts, layout)))
        );
    }

    [Theory]
    [InlineData("Viper سلام مرحبا!", "!ابحرم مالس Viper")]
    [InlineData("Viper 3", "Viper 3")]
    [InlineData("5:12", "5:12")]
    public void Arabic_sentence_may_begin_with_a_foreign_name(string written, string seen)
    {
        // With this set, a sentence that contains Arabic starts at the right even if its first
        // word is Latin. Text without Arabic keeps its order.
        Text.IsLanguageRightToLeft = true;
        Assert.Equal(seen, InVisualOrder(LayOut(written, 2000, new PlainFonts())));
    }

    /// <summary>
    /// Two colons make a time count as words, one colon does not. The invisible right-to-left mark
    /// before "40%" forces the direction.
    /// </summary>
    [Theory]
    [InlineData("07:58:33", true)]
    [InlineData("\u200F40%", true)]
    [InlineData("01:36", false)]
    [InlineData("250", false)]
    public void In_Arabic_a_countdown_in_hours_is_aligned_like_words_and_a_short_time_like_a_number(
        string written,
        bool asWords
    )
    {
        Text.IsLanguageRightToLeft = true;
        Assert.Equal(asWords, LayOut(written, 2000, new PlainFonts()).IsRightToLeft);
    }

    [Theory]
    [InlineData("abcd", false)]
    [InlineData("سلام", true)]
    public void Caret_moves_in_the_direction_of_the_text(string word, bool toTheLeft)
    {
        TextLayout layout = LayOut(word, 100, new PlainFonts());
        // Four letters have five caret places, one before each letter and one after the last.
        float[] places = [.. Enumerable.Range(0, 5).Select(layout.GetCaretX)];
        Assert.Equal(toTheLeft ? places.OrderDescending() : places.Order(), places);
        // Finding each place again also proves that no two of them coincide.
        Assert.Equal([0, 1, 2, 3, 4], places.Select(layout.FindNearestCharacter));
    }

    sealed class PlainFonts(float letterWidth = 0.5f) : IFontProvider
    {
        public float PixelScale => 1;

        public void AddGlyphs(string text, int start, int length, bool bold, bool rightToLeft, List<Glyph> into)
        {
            for (int i = 0; i < length; i++)
            {
                // Right-to-left runs are added last character first, so glyphs come in the order
                // in which they are seen from the left. Start 0 and length 4 give 3, 2, 1, 0, and
                // each index still points into the source text.
                int at = rightToLeft ? start + length - 1 - i : start + i;
                // A combining mark takes no width, so it stays on its letter and does not count
                // towards the line width.
                into.Add(new Glyph { CharacterIndex = at, Width = UnicodeScript.IsMark(text[at]) ? 0 : letterWidth });
            }
        }

        public GlyphImage RenderGlyph(int font, uint glyph, float size, float outline, float blur, int quarter) =>
            default;
    }

    [Theory]
    [InlineData("ภารกิจใหม่มาถึงแล้วช่วยพันธมิตรของคุณปกป้องสถานีอวกาศจากฝูงยานศัตรู")]
    [InlineData("敌方舰队正在接近空间站，请立即升级你的飞船，与盟友一起保卫银河！")]
    [InlineData("Donaudampfschifffahrtsgesellschaftskapitän fährt")]
    [InlineData("The quick brown ship jumps over the lazy asteroid")]
    public void Long_texts_wrap_without_splitting_combined_characters(string words)
    {
        TextLayout layout = LayOut(words, 150, new PlainFonts());
        Assert.True(layout.Lines.Count >= 3);
        // Spaces are left out on both sides because a line may drop those at its end. All other
        // characters must appear once and in order.
        Assert.Equal(
            words.Replace(" ", ""),
            string.Concat(layout.Lines.Select(l => words[l.Start..l.End])).Replace(" ", "")
        );
        foreach (TextLine line in layout.Lines)
        {
            Assert.True(line.Width <= 150.1f);
            // A line may not start with a combining mark, closing punctuation or a Thai vowel that
            // belongs to the consonant before it.
            Assert.False(UnicodeScript.IsMark(words[line.Start]) || "，。！ะาำ".Contains(words[line.Start]));
            // These Thai vowels are written before their consonant, so they may not be left behind
            // at the end of a line.
            Assert.DoesNotContain(words[line.End - 1], "เแโใไ");
        }
    }

    [Fact]
    public void Text_shrinks_to_fit_its_box_and_its_height_is_known_at_once()
    {
        Text text = new GameObject("Text").Add<Text>();
        text.Rect.SizeDelta = new Vector2(200, 60);
        text.FontSize = 40;
        text.Value = "Some words that need more room than there is";
        // Without automatic sizing the text keeps size 40 and wraps far beyond the box height of
        // 60.
        Assert.True(text.PreferredHeight > 150);
        text.AutoSize = true;
        Assert.True(text.Layout.Height <= 60.5f);
        text.Value = "Hi";
        Assert.True(text.PreferredHeight < 60);
        // The short text must return to the full font size and not keep the one the long text was
        // shrunk to.
        Assert.Equal(40, text.Layout.PlacedGlyphs[0].Size);
    }

    [Fact]
    public void Hidden_text_follows_a_change_of_language_when_it_is_shown_again()
    {
        string language = "English";
        // The function reads the variable at each call, so assigning "French" later changes what
        // it returns.
        Text.Translate = key => $"{language} {key}";
        Text text = new GameObject("Text").Add<Text>();
        text.Key = "title";
        text.GameObject.SetActive(false);
        language = "French";
        // The text is inactive during this call, so it has to catch up when it is activated.
        Text.Retranslate();
        text.GameObject.SetActive(true);
        Assert.Equal("French title", text.Value);
    }

    [Fact]
    public void Width_is_measured_again_after_a_change_of_fonts()
    {
        Text.Fonts = new PlainFonts();
        Text text = new GameObject("Text").Add<Text>();
        text.Value = "word";
        float width = text.PreferredWidth;
        Text.Fonts = new PlainFonts(letterWidth: 1);
        // Reading the height first makes sure that measuring it with the new fonts does not leave
        // the old width in place.
        Assert.True(text.PreferredHeight > 0);
        Assert.Equal(2 * width, text.PreferredWidth);
    }

    [Fact]
    public void Long_word_shrinks_before_it_is_broken_into_lines()
    {
        Text text = new GameObject("Text").Add<Text>();
        text.Rect.SizeDelta = new Vector2(200, 120);
        text.FontSize = 40;
        text.MinSize = 16;
        text.AutoSize = true;
        text.Value = "Notifications";
        Assert.Single(text.Layout.Lines);
        // Forty letters are too wide for the box even at the minimum size of 16, so only now may
        // the word be broken.
        text.Value = new string('w', 40);
        Assert.True(text.Layout.Lines.Count > 1);
        Assert.True(text.Layout.Height <= 120.5f);
    }

    /// <summary>
    /// The number is the index of the character that would start the new line: 6 is the percent
    /// sign, 3 is the "1".
    /// </summary>
    [Theory]
    [InlineData("by 10 %", 6, false)]
    [InlineData("Encore ?", 7, false)]
    [InlineData("by 10 %", 3, true)]
    public void Punctuation_after_a_space_stays_on_the_line_of_the_word_before_it(
        string text,
        int at,
        bool isAllowed
    ) => Assert.Equal(isAllowed, LineBreaks.CanBreakBefore(text, at));
}
