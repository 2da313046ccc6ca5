namespace Vantorix.Game;

/// <summary>Removes unwanted characters from the input field on the same object, including pasted ones.</summary>
public abstract class InputFilter : Component
{
    public InputField? m_TargetInputField;

    protected override void Start()
    {
        m_TargetInputField ??= Get<InputField>();
        m_TargetInputField?.OnChanged.Add(Clean);
        m_TargetInputField?.OnEndEdit.Add(Clean);
    }

    void Clean(string text)
    {
        string clean = string.Concat(text.Where(IsAllowed));
        if (clean != text)
            m_TargetInputField!.Value = clean;
    }

    public abstract bool IsAllowed(char c);
}

/// <summary>Allows only the selected kinds of characters.</summary>
[Unused]
public class InputFieldCorrector : InputFilter
{
    public bool m_PermitDigits;
    public bool m_PermitLetters;
    public bool m_PermitSpaces;
    public bool m_PermitPeriod;
    public bool m_PermitPunctuation;

    public override bool IsAllowed(char c) =>
        (m_PermitDigits && char.IsDigit(c))
        || (m_PermitLetters && char.IsLetter(c))
        || (m_PermitSpaces && char.IsWhiteSpace(c))
        || (m_PermitPeriod && c == '.')
        || (m_PermitPunctuation && char.IsPunctuation(c));
}

/// <summary>Removes certain characters.</summary>
public class MGInputRestrictor : InputFilter
{
    public string bannedCharacters = "\\/";

    public override bool IsAllowed(char c) => !bannedCharacters.Contains(c);
}
