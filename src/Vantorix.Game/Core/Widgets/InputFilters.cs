/*
 * Strips disallowed characters from an input field on each change and again when editing ends, by
 * rebuilding the text from the characters that the subclass's IsAllowed accepts.
 */
namespace Vantorix.Game;

/// <summary>Removes unwanted characters from the input field on the same object, including pasted ones.</summary>
public abstract class InputFilter : Component
{
    public InputField? TargetField;

    protected override void Start()
    {
        TargetField ??= Get<InputField>();
        TargetField?.Changed.Add(Clean);
        TargetField?.EditingEnded.Add(Clean);
    }

    void Clean(string text)
    {
        string clean = string.Concat(text.Where(IsAllowed));
        // Assigns only if something was removed, so a change raised by the assignment itself would
        // find clean text and stop.
        if (clean != text)
            TargetField!.Value = clean;
    }

    public abstract bool IsAllowed(char c);
}

/// <summary>Allows only the selected kinds of characters.</summary>
[AvailableForTemplates]
public class CharacterKindFilter : InputFilter
{
    public bool CanContainDigits;
    public bool CanContainLetters;
    public bool CanContainSpaces;
    public bool CanContainPeriods;
    public bool CanContainPunctuation;

    /// <summary>
    /// One matching kind is enough, and with no flag set every character is removed. Punctuation
    /// includes '.', so CanContainPunctuation admits periods even without CanContainPeriods.
    /// </summary>
    public override bool IsAllowed(char c) =>
        (CanContainDigits && char.IsDigit(c))
        || (CanContainLetters && char.IsLetter(c))
        || (CanContainSpaces && char.IsWhiteSpace(c))
        || (CanContainPeriods && c == '.')
        || (CanContainPunctuation && char.IsPunctuation(c));
}

/// <summary>Removes certain characters.</summary>
public class BannedCharacterFilter : InputFilter
{
    public string BannedCharacters = "\\/";

    public override bool IsAllowed(char c) => !BannedCharacters.Contains(c);
}
