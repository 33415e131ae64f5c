// Written by "npm run licenses".
import type { NoticesRecord } from './components/licenses/notices'

export const notices: NoticesRecord = {
  "packages": [
    {
      "name": "@babel/runtime",
      "version": "7.29.20",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2014-present Sebastian McKenzie and other contributors",
      "author": "The Babel Team (https://babel.dev/team)",
      "repository": "https://github.com/babel/babel",
      "homepage": "https://babel.dev/docs/en/next/babel-runtime",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "117da2af0d4c"
        }
      ]
    },
    {
      "name": "@vexflow-fonts/bravura",
      "version": "1.0.2",
      "license": "OFL-1.1",
      "kind": "font",
      "origin": "bundle",
      "copyright": "Copyright © 2019, Steinberg Media Technologies GmbH (http://www.steinberg.net/)",
      "author": "Steinberg Media Technologies GmbH",
      "repository": null,
      "homepage": null,
      "texts": [
        {
          "label": "LICENSE.txt (as shipped in the package)",
          "id": "eaf7e8faffbe"
        }
      ]
    },
    {
      "name": "Andika",
      "version": "6.101",
      "author": "SIL International",
      "copyright": "Copyright (c) 2004-2022 SIL International",
      "repository": "https://github.com/silnrsi/font-andika",
      "license": "OFL-1.1",
      "kind": "font",
      "origin": "bundle",
      "homepage": null,
      "texts": [
        {
          "label": "OFL-Andika.txt (as shipped in the package)",
          "id": "cd7558bbc2e4"
        }
      ]
    },
    {
      "name": "Fredoka",
      "version": "2.001",
      "author": "The Fredoka Project Authors",
      "copyright": "Copyright 2016 The Fredoka Project Authors",
      "repository": "https://github.com/hafontia/Fredoka-One",
      "license": "OFL-1.1",
      "kind": "font",
      "origin": "bundle",
      "homepage": null,
      "texts": [
        {
          "label": "OFL-Fredoka.txt (as shipped in the package)",
          "id": "9bbd4f5f1078"
        }
      ]
    },
    {
      "name": "html-parse-stringify",
      "version": "4.0.1",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2025 Henrik Joreteg <henrik@joreteg.com>",
      "author": "Henrik Joreteg <henrik@joreteg.com>",
      "repository": "https://github.com/i18next/html-parse-stringify",
      "homepage": "https://github.com/i18next/html-parse-stringify",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "3eb2802a4d0e"
        }
      ]
    },
    {
      "name": "i18next",
      "version": "26.7.2",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2011-present i18next",
      "author": "Jan Mühlemann <jan.muehlemann@gmail.com> (https://github.com/jamuhl)",
      "repository": "https://github.com/i18next/i18next",
      "homepage": "https://www.i18next.com",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "1cd0a2b02a6c"
        }
      ]
    },
    {
      "name": "idb",
      "version": "8.0.4",
      "license": "ISC",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2016, Jake Archibald <jaffathecake@gmail.com>",
      "author": "Jake Archibald",
      "repository": "https://github.com/jakearchibald/idb",
      "homepage": null,
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "873a2f333fda"
        }
      ]
    },
    {
      "name": "react",
      "version": "19.3.1",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) Meta Platforms, Inc. and affiliates.",
      "author": null,
      "repository": "https://github.com/react/react",
      "homepage": "https://react.dev/",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "da6d3703ed11"
        }
      ]
    },
    {
      "name": "react-dom",
      "version": "19.3.1",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) Meta Platforms, Inc. and affiliates.",
      "author": null,
      "repository": "https://github.com/react/react",
      "homepage": "https://react.dev/",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "da6d3703ed11"
        }
      ]
    },
    {
      "name": "react-i18next",
      "version": "17.1.13",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2015-present i18next",
      "author": "Jan Mühlemann <jan.muehlemann@gmail.com> (https://github.com/jamuhl)",
      "repository": "https://github.com/i18next/react-i18next",
      "homepage": "https://github.com/i18next/react-i18next",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "29b8ae456ef4"
        }
      ]
    },
    {
      "name": "scheduler",
      "version": "0.28.0",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) Meta Platforms, Inc. and affiliates.",
      "author": null,
      "repository": "https://github.com/react/react",
      "homepage": "https://react.dev/",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "da6d3703ed11"
        }
      ]
    },
    {
      "name": "use-sync-external-store",
      "version": "1.7.0",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) Meta Platforms, Inc. and affiliates.",
      "author": null,
      "repository": "https://github.com/react/react",
      "homepage": null,
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "da6d3703ed11"
        }
      ]
    },
    {
      "name": "vexflow",
      "version": "5.0.0",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2023-present VexFlow contributors (see AUTHORS.md).",
      "author": "VexFlow Authors",
      "repository": "https://github.com/vexflow/vexflow",
      "homepage": "https://vexflow.com/",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "5522a52057a6"
        }
      ]
    },
    {
      "name": "workbox-core",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "workbox-expiration",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "workbox-precaching",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "workbox-range-requests",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "workbox-routing",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "workbox-strategies",
      "version": "7.4.1",
      "license": "MIT",
      "kind": "code",
      "origin": "build",
      "copyright": "Copyright 2018 Google LLC",
      "author": "Google's Web DevRel Team and Google's Aurora Team",
      "repository": "https://github.com/googlechrome/workbox",
      "homepage": "https://github.com/GoogleChrome/workbox",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "aee9670e09b7"
        }
      ]
    },
    {
      "name": "zod",
      "version": "4.6.7",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2025 Colin McDonnell",
      "author": "Colin McDonnell <zod@colinhacks.com>",
      "repository": "https://github.com/colinhacks/zod",
      "homepage": "https://zod.dev",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "3f1189b28e38"
        }
      ]
    },
    {
      "name": "zustand",
      "version": "5.1.0",
      "license": "MIT",
      "kind": "code",
      "origin": "bundle",
      "copyright": "Copyright (c) 2019 Paul Henschel",
      "author": "Paul Henschel",
      "repository": "https://github.com/pmndrs/zustand",
      "homepage": "https://github.com/pmndrs/zustand",
      "texts": [
        {
          "label": "LICENSE (as shipped in the package)",
          "id": "c1e6e2665635"
        }
      ]
    }
  ],
  "texts": {
    "117da2af0d4c": "MIT License\n\nCopyright (c) 2014-present Sebastian McKenzie and other contributors\n\nPermission is hereby granted, free of charge, to any person obtaining\na copy of this software and associated documentation files (the\n\"Software\"), to deal in the Software without restriction, including\nwithout limitation the rights to use, copy, modify, merge, publish,\ndistribute, sublicense, and/or sell copies of the Software, and to\npermit persons to whom the Software is furnished to do so, subject to\nthe following conditions:\n\nThe above copyright notice and this permission notice shall be\nincluded in all copies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND,\nEXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF\nMERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND\nNONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE\nLIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION\nOF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION\nWITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.\n",
    "eaf7e8faffbe": "Copyright © 2019, Steinberg Media Technologies GmbH (http://www.steinberg.net/),\nwith Reserved Font Name \"Bravura\".\n\nThis Font Software is licensed under the SIL Open Font License, Version 1.1.\nThis license is copied below, and is also available with a FAQ at:\nhttp://scripts.sil.org/OFL\n\n-----------------------------------------------------------\nSIL OPEN FONT LICENSE Version 1.1 - 26 February 2007\n-----------------------------------------------------------\n\nPREAMBLE\nThe goals of the Open Font License (OFL) are to stimulate worldwide\ndevelopment of collaborative font projects, to support the font creation\nefforts of academic and linguistic communities, and to provide a free and\nopen framework in which fonts may be shared and improved in partnership\nwith others.\n\nThe OFL allows the licensed fonts to be used, studied, modified and\nredistributed freely as long as they are not sold by themselves. The\nfonts, including any derivative works, can be bundled, embedded,\nredistributed and/or sold with any software provided that any reserved\nnames are not used by derivative works. The fonts and derivatives,\nhowever, cannot be released under any other type of license. The\nrequirement for fonts to remain under this license does not apply\nto any document created using the fonts or their derivatives.\n\nDEFINITIONS\n\"Font Software\" refers to the set of files released by the Copyright\nHolder(s) under this license and clearly marked as such. This may\ninclude source files, build scripts and documentation.\n\n\"Reserved Font Name\" refers to any names specified as such after the\ncopyright statement(s).\n\n\"Original Version\" refers to the collection of Font Software components as\ndistributed by the Copyright Holder(s).\n\n\"Modified Version\" refers to any derivative made by adding to, deleting,\nor substituting -- in part or in whole -- any of the components of the\nOriginal Version, by changing formats or by porting the Font Software to a\nnew environment.\n\n\"Author\" refers to any designer, engineer, programmer, technical\nwriter or other person who contributed to the Font Software.\n\nPERMISSION AND CONDITIONS\nPermission is hereby granted, free of charge, to any person obtaining\na copy of the Font Software, to use, study, copy, merge, embed, modify,\nredistribute, and sell modified and unmodified copies of the Font\nSoftware, subject to the following conditions:\n\n1) Neither the Font Software nor any of its individual components,\nin Original or Modified Versions, may be sold by itself.\n\n2) Original or Modified Versions of the Font Software may be bundled,\nredistributed and/or sold with any software, provided that each copy\ncontains the above copyright notice and this license. These can be\nincluded either as stand-alone text files, human-readable headers or\nin the appropriate machine-readable metadata fields within text or\nbinary files as long as those fields can be easily viewed by the user.\n\n3) No Modified Version of the Font Software may use the Reserved Font\nName(s) unless explicit written permission is granted by the corresponding\nCopyright Holder. This restriction only applies to the primary font name as\npresented to the users.\n\n4) The name(s) of the Copyright Holder(s) or the Author(s) of the Font\nSoftware shall not be used to promote, endorse or advertise any\nModified Version, except to acknowledge the contribution(s) of the\nCopyright Holder(s) and the Author(s) or with their explicit written\npermission.\n\n5) The Font Software, modified or unmodified, in part or in whole,\nmust be distributed entirely under this license, and must not be\ndistributed under any other license. The requirement for fonts to\nremain under this license does not apply to any document created\nusing the Font Software.\n\nTERMINATION\nThis license becomes null and void if any of the above conditions are\nnot met.\n\nDISCLAIMER\nTHE FONT SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND,\nEXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO ANY WARRANTIES OF\nMERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT\nOF COPYRIGHT, PATENT, TRADEMARK, OR OTHER RIGHT. IN NO EVENT SHALL THE\nCOPYRIGHT HOLDER BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY,\nINCLUDING ANY GENERAL, SPECIAL, INDIRECT, INCIDENTAL, OR CONSEQUENTIAL\nDAMAGES, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING\nFROM, OUT OF THE USE OR INABILITY TO USE THE FONT SOFTWARE OR FROM\nOTHER DEALINGS IN THE FONT SOFTWARE.\n",
    "3eb2802a4d0e": "MIT License\n\nCopyright (c) 2025 Henrik Joreteg <henrik@joreteg.com>\nCopyright (c) 2026-present i18next (https://github.com/i18next)\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n",
    "1cd0a2b02a6c": "The MIT License (MIT)\n\nCopyright (c) 2011-present i18next\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n",
    "873a2f333fda": "ISC License (ISC)\nCopyright (c) 2016, Jake Archibald <jaffathecake@gmail.com>\n\nPermission to use, copy, modify, and/or distribute this software for any purpose with or without fee is hereby granted, provided that the above copyright notice and this permission notice appear in all copies.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\" AND THE AUTHOR DISCLAIMS ALL WARRANTIES WITH REGARD TO THIS SOFTWARE INCLUDING ALL IMPLIED WARRANTIES OF MERCHANTABILITY AND FITNESS. IN NO EVENT SHALL THE AUTHOR BE LIABLE FOR ANY SPECIAL, DIRECT, INDIRECT, OR CONSEQUENTIAL DAMAGES OR ANY DAMAGES WHATSOEVER RESULTING FROM LOSS OF USE, DATA OR PROFITS, WHETHER IN AN ACTION OF CONTRACT, NEGLIGENCE OR OTHER TORTIOUS ACTION, ARISING OUT OF OR IN CONNECTION WITH THE USE OR PERFORMANCE OF THIS SOFTWARE.\n",
    "da6d3703ed11": "MIT License\n\nCopyright (c) Meta Platforms, Inc. and affiliates.\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n",
    "29b8ae456ef4": "The MIT License (MIT)\n\nCopyright (c) 2015-present i18next\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n\n",
    "5522a52057a6": "VexFlow - A JavaScript library for rendering music notation.\n\nCopyright (c) 2023-present VexFlow contributors (see AUTHORS.md).\nCopyright (c) 2010-2022 Mohit Muthanna Cheppudira\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in\nall copies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN\nTHE SOFTWARE.",
    "aee9670e09b7": "Copyright 2018 Google LLC\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in\nall copies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN\nTHE SOFTWARE.\n",
    "3f1189b28e38": "MIT License\n\nCopyright (c) 2025 Colin McDonnell\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n",
    "c1e6e2665635": "MIT License\n\nCopyright (c) 2019 Paul Henschel\n\nPermission is hereby granted, free of charge, to any person obtaining a copy\nof this software and associated documentation files (the \"Software\"), to deal\nin the Software without restriction, including without limitation the rights\nto use, copy, modify, merge, publish, distribute, sublicense, and/or sell\ncopies of the Software, and to permit persons to whom the Software is\nfurnished to do so, subject to the following conditions:\n\nThe above copyright notice and this permission notice shall be included in all\ncopies or substantial portions of the Software.\n\nTHE SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR\nIMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,\nFITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE\nAUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER\nLIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,\nOUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE\nSOFTWARE.\n",
    "cd7558bbc2e4": "Copyright (c) 2004-2022 SIL International Andika-Italic.ttf: Copyright (c) 2004-2022 SIL International Andika-Bold.ttf: Copyright (c) 2004-2022 SIL International Andika-BoldItalic.ttf: Copyright (c) 2004-2022 SIL International\n\nThis Font Software is licensed under the SIL Open Font License, Version 1.1.\nThis license is copied below, and is also available with a FAQ at:\nhttp://scripts.sil.org/OFL\n\n\n-----------------------------------------------------------\nSIL OPEN FONT LICENSE Version 1.1 - 26 February 2007\n-----------------------------------------------------------\n\nPREAMBLE\nThe goals of the Open Font License (OFL) are to stimulate worldwide\ndevelopment of collaborative font projects, to support the font creation\nefforts of academic and linguistic communities, and to provide a free and\nopen framework in which fonts may be shared and improved in partnership\nwith others.\n\nThe OFL allows the licensed fonts to be used, studied, modified and\nredistributed freely as long as they are not sold by themselves. The\nfonts, including any derivative works, can be bundled, embedded,\nredistributed and/or sold with any software provided that any reserved\nnames are not used by derivative works. The fonts and derivatives,\nhowever, cannot be released under any other type of license. The\nrequirement for fonts to remain under this license does not apply\nto any document created using the fonts or their derivatives.\n\nDEFINITIONS\n\"Font Software\" refers to the set of files released by the Copyright\nHolder(s) under this license and clearly marked as such. This may\ninclude source files, build scripts and documentation.\n\n\"Reserved Font Name\" refers to any names specified as such after the\ncopyright statement(s).\n\n\"Original Version\" refers to the collection of Font Software components as\ndistributed by the Copyright Holder(s).\n\n\"Modified Version\" refers to any derivative made by adding to, deleting,\nor substituting -- in part or in whole -- any of the components of the\nOriginal Version, by changing formats or by porting the Font Software to a\nnew environment.\n\n\"Author\" refers to any designer, engineer, programmer, technical\nwriter or other person who contributed to the Font Software.\n\nPERMISSION & CONDITIONS\nPermission is hereby granted, free of charge, to any person obtaining\na copy of the Font Software, to use, study, copy, merge, embed, modify,\nredistribute, and sell modified and unmodified copies of the Font\nSoftware, subject to the following conditions:\n\n1) Neither the Font Software nor any of its individual components,\nin Original or Modified Versions, may be sold by itself.\n\n2) Original or Modified Versions of the Font Software may be bundled,\nredistributed and/or sold with any software, provided that each copy\ncontains the above copyright notice and this license. These can be\nincluded either as stand-alone text files, human-readable headers or\nin the appropriate machine-readable metadata fields within text or\nbinary files as long as those fields can be easily viewed by the user.\n\n3) No Modified Version of the Font Software may use the Reserved Font\nName(s) unless explicit written permission is granted by the corresponding\nCopyright Holder. This restriction only applies to the primary font name as\npresented to the users.\n\n4) The name(s) of the Copyright Holder(s) or the Author(s) of the Font\nSoftware shall not be used to promote, endorse or advertise any\nModified Version, except to acknowledge the contribution(s) of the\nCopyright Holder(s) and the Author(s) or with their explicit written\npermission.\n\n5) The Font Software, modified or unmodified, in part or in whole,\nmust be distributed entirely under this license, and must not be\ndistributed under any other license. The requirement for fonts to\nremain under this license does not apply to any document created\nusing the Font Software.\n\nTERMINATION\nThis license becomes null and void if any of the above conditions are\nnot met.\n\nDISCLAIMER\nTHE FONT SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND,\nEXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO ANY WARRANTIES OF\nMERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT\nOF COPYRIGHT, PATENT, TRADEMARK, OR OTHER RIGHT. IN NO EVENT SHALL THE\nCOPYRIGHT HOLDER BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY,\nINCLUDING ANY GENERAL, SPECIAL, INDIRECT, INCIDENTAL, OR CONSEQUENTIAL\nDAMAGES, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING\nFROM, OUT OF THE USE OR INABILITY TO USE THE FONT SOFTWARE OR FROM\nOTHER DEALINGS IN THE FONT SOFTWARE.\n",
    "9bbd4f5f1078": "Copyright 2016 The Fredoka Project Authors (https://github.com/hafontia/Fredoka-One)\n\nThis Font Software is licensed under the SIL Open Font License, Version 1.1.\nThis license is copied below, and is also available with a FAQ at:\nhttp://scripts.sil.org/OFL\n\n\n-----------------------------------------------------------\nSIL OPEN FONT LICENSE Version 1.1 - 26 February 2007\n-----------------------------------------------------------\n\nPREAMBLE\nThe goals of the Open Font License (OFL) are to stimulate worldwide\ndevelopment of collaborative font projects, to support the font creation\nefforts of academic and linguistic communities, and to provide a free and\nopen framework in which fonts may be shared and improved in partnership\nwith others.\n\nThe OFL allows the licensed fonts to be used, studied, modified and\nredistributed freely as long as they are not sold by themselves. The\nfonts, including any derivative works, can be bundled, embedded,\nredistributed and/or sold with any software provided that any reserved\nnames are not used by derivative works. The fonts and derivatives,\nhowever, cannot be released under any other type of license. The\nrequirement for fonts to remain under this license does not apply\nto any document created using the fonts or their derivatives.\n\nDEFINITIONS\n\"Font Software\" refers to the set of files released by the Copyright\nHolder(s) under this license and clearly marked as such. This may\ninclude source files, build scripts and documentation.\n\n\"Reserved Font Name\" refers to any names specified as such after the\ncopyright statement(s).\n\n\"Original Version\" refers to the collection of Font Software components as\ndistributed by the Copyright Holder(s).\n\n\"Modified Version\" refers to any derivative made by adding to, deleting,\nor substituting -- in part or in whole -- any of the components of the\nOriginal Version, by changing formats or by porting the Font Software to a\nnew environment.\n\n\"Author\" refers to any designer, engineer, programmer, technical\nwriter or other person who contributed to the Font Software.\n\nPERMISSION & CONDITIONS\nPermission is hereby granted, free of charge, to any person obtaining\na copy of the Font Software, to use, study, copy, merge, embed, modify,\nredistribute, and sell modified and unmodified copies of the Font\nSoftware, subject to the following conditions:\n\n1) Neither the Font Software nor any of its individual components,\nin Original or Modified Versions, may be sold by itself.\n\n2) Original or Modified Versions of the Font Software may be bundled,\nredistributed and/or sold with any software, provided that each copy\ncontains the above copyright notice and this license. These can be\nincluded either as stand-alone text files, human-readable headers or\nin the appropriate machine-readable metadata fields within text or\nbinary files as long as those fields can be easily viewed by the user.\n\n3) No Modified Version of the Font Software may use the Reserved Font\nName(s) unless explicit written permission is granted by the corresponding\nCopyright Holder. This restriction only applies to the primary font name as\npresented to the users.\n\n4) The name(s) of the Copyright Holder(s) or the Author(s) of the Font\nSoftware shall not be used to promote, endorse or advertise any\nModified Version, except to acknowledge the contribution(s) of the\nCopyright Holder(s) and the Author(s) or with their explicit written\npermission.\n\n5) The Font Software, modified or unmodified, in part or in whole,\nmust be distributed entirely under this license, and must not be\ndistributed under any other license. The requirement for fonts to\nremain under this license does not apply to any document created\nusing the Font Software.\n\nTERMINATION\nThis license becomes null and void if any of the above conditions are\nnot met.\n\nDISCLAIMER\nTHE FONT SOFTWARE IS PROVIDED \"AS IS\", WITHOUT WARRANTY OF ANY KIND,\nEXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO ANY WARRANTIES OF\nMERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT\nOF COPYRIGHT, PATENT, TRADEMARK, OR OTHER RIGHT. IN NO EVENT SHALL THE\nCOPYRIGHT HOLDER BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY,\nINCLUDING ANY GENERAL, SPECIAL, INDIRECT, INCIDENTAL, OR CONSEQUENTIAL\nDAMAGES, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING\nFROM, OUT OF THE USE OR INABILITY TO USE THE FONT SOFTWARE OR FROM\nOTHER DEALINGS IN THE FONT SOFTWARE.\n"
  }
}
