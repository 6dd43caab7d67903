namespace NV.Activities.DecodableBooks;

/// <summary>What there is to do with a book: to read a page, or to find a word on it.</summary>
public readonly record struct BookStep(int Page, FindWordInstruction? Word = null);
