/*
 * Feeds small classes with ConCommand fields to ConsoleEntryAnalyzer and checks that it answers
 * with exactly one BRK002 or with nothing at all.
 */
using Analyzers;

namespace Tests;

public class ConsoleEntryAnalyzerTests
{
    /// <summary>
    /// The second case shows that InitialisedAtStart on the outer class doesn't cover a nested one,
    /// the last that an instance field needs no attribute.
    /// </summary>
    [Theory]
    [InlineData("class Horn { static readonly ConCommand honk = new(); }", true)]
    [InlineData("[InitialisedAtStart] class Car { class Horn { static readonly ConCommand honk = new(); } }", true)]
    [InlineData("[InitialisedAtStart] class Horn { static readonly ConCommand honk = new(); }", false)]
    [InlineData("class Line { readonly ConCommand said = new(); }", false)]
    public async Task Entries_of_classes_that_nobody_initialises_are_refused(string type, bool isRefused)
    {
        var found = await Findings.Of<ConsoleEntryAnalyzer>($$"""
            using System;
            using Halcyra.Core;
            using Runtime;
            {{type}}
            namespace Halcyra.Core { class ConCommandBase; class ConCommand : ConCommandBase; }
            """);
        Assert.Equal(isRefused ? ["BRK002"] : [], found.Select(finding => finding.Id));
    }
}
